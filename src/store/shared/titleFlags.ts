import type { TitleRecord } from '@/constants/records';
import { createListLookup } from '@/utils/title/titleIdentity';

type ProfileTitles = {
  likedMoviesOrShows?: TitleRecord[];
  hiddenMoviesOrShows?: TitleRecord[];
};

/** Returns copies of the titles, marked as liked, hidden or on the watchlist. */
export function processMovieData(
  titles: readonly TitleRecord[] | null | undefined,
  profile: ProfileTitles,
  watchlist?: { data?: TitleRecord[] },
): TitleRecord[] {
  const marked: TitleRecord[] = (titles ?? []).map((title) => ({ ...title, liked: false }));
  const mark = (entries: TitleRecord[] = [], flag: 'liked' | 'hidden' | 'addedToWatchList') => {
    const isInList = createListLookup(entries);
    for (const title of marked) if (isInList(title)) title[flag] = true;
  };
  mark(watchlist?.data, 'addedToWatchList');
  mark(profile.likedMoviesOrShows, 'liked');
  mark(profile.hiddenMoviesOrShows, 'hidden');
  return marked;
}

type UserLists = Record<'watchlist' | 'liked' | 'hidden', readonly TitleRecord[]>;

/** Sets the flags on the titles themselves instead of copies, because pages already show them. */
export function setTitleFlagsInPlace(
  titles: readonly TitleRecord[],
  { watchlist, liked, hidden }: UserLists,
): void {
  const lists = { addedToWatchList: watchlist, liked, hidden };
  for (const [flag, list] of Object.entries(lists) as [keyof typeof lists, readonly TitleRecord[]][]) {
    const isInList = createListLookup(list);
    for (const title of titles) title[flag] = isInList(title);
  }
}
