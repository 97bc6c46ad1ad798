import type { TitleRecord, WhereToWatchEntry } from '@/constants/records';
import { checkCurrentDateAndPostedDate } from '@/utils/dates';

const PAGE = 4;

export const isFreeVideo = ({ provider, subscription_type }: WhereToWatchEntry) =>
  provider?.name === 'YouTube' && subscription_type === 'free';

/**
 * The offers in pages of four. Free videos play in the page itself and are left out, but for sports events, and the
 * other offers keep their places.
 */
export function offerPages(
  offers: readonly WhereToWatchEntry[],
  title: TitleRecord,
  isVisiblePlayer: boolean,
): WhereToWatchEntry[][] {
  const listsVideos = title.content_type === 'sport' && !isVisiblePlayer;
  const pages = [];
  for (let start = 0; start < offers.length; start += PAGE) {
    const page = offers.slice(start, start + PAGE);
    pages.push(listsVideos ? page : page.filter((offer) => !isFreeVideo(offer)));
  }
  return pages;
}

export const isUpcoming = ({ available_from }: WhereToWatchEntry) =>
  checkCurrentDateAndPostedDate(available_from);

/** What the offer costs; "" when nobody says. */
export const priceLabel = ({ subscription_type, price }: WhereToWatchEntry): string =>
  subscription_type?.toLowerCase() === 'free' ? 'Free' : String(price ?? '').trim();
