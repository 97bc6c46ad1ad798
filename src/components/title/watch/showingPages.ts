import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';

const PAGE = 4;

export const isFreeVideo = ({ provider, subscription_type }: WhereToWatchEntry) =>
  provider?.name === 'YouTube' && subscription_type === 'free';

/**
 * The showings in pages of four. Free videos play in the page itself and are left out, but for sports events, and the
 * other showings keep their places.
 */
export function showingPages(
  showings: readonly WhereToWatchEntry[],
  title: TitleRecord,
  isVisiblePlayer: boolean,
): WhereToWatchEntry[][] {
  const listsVideos = title.content_type === 'sport' && !isVisiblePlayer;
  const pages = [];
  for (let start = 0; start < showings.length; start += PAGE) {
    const page = showings.slice(start, start + PAGE);
    pages.push(listsVideos ? page : page.filter((showing) => !isFreeVideo(showing)));
  }
  return pages;
}

/** What the showing costs; "" when nobody says. */
export const priceLabel = ({ subscription_type, price }: WhereToWatchEntry): string =>
  subscription_type?.toLowerCase() === 'free' ? 'Free' : String(price ?? '').trim();
