import type { WhereToWatchEntry } from '@/constants/records';
import { priceText } from '@/utils/price';

const PAGE = 4;

/** The showings in pages of four. */
export function showingPages(showings: readonly WhereToWatchEntry[]): WhereToWatchEntry[][] {
  const pages = [];
  for (let start = 0; start < showings.length; start += PAGE) pages.push(showings.slice(start, start + PAGE));
  return pages;
}

/** What the showing costs; "" when nobody says. */
export const priceLabel = ({ subscription_type, price }: WhereToWatchEntry): string =>
  subscription_type === 'free' ? 'Free' : priceText(price);
