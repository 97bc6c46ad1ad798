import type { TitleRecord } from '@/constants/records';
import { titleFinder } from '@/utils/title/titleIdentity';

type UserTitles = {
  likedMoviesOrShows?: TitleRecord[];
  hiddenMoviesOrShows?: TitleRecord[];
};

/** Copies of a server's titles, marked with what the person has liked, hidden and saved. */
export function processMovieData(
  titles: readonly TitleRecord[] | null | undefined,
  userTitles: UserTitles,
  watchlist?: { data?: TitleRecord[] },
): TitleRecord[] {
  const marked: TitleRecord[] = (titles ?? []).map((title) => ({ ...title, liked: false }));
  const find = titleFinder(marked);
  const mark = (entries: TitleRecord[] | undefined, flag: 'liked' | 'hidden' | 'addedToWatchList') =>
    entries?.forEach((entry) => {
      const title = entry && find(entry);
      if (title) title[flag] = true;
    });
  mark(watchlist?.data, 'addedToWatchList');
  mark(userTitles.likedMoviesOrShows, 'liked');
  mark(userTitles.hiddenMoviesOrShows, 'hidden');
  return marked;
}
