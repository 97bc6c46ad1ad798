import type { WhereToWatchEntry } from '@/constants/records';
import { priceText } from '@/utils/price';

const PAGE = 4;

/** The showings in pages of four. */
export function showingPages(showings: readonly WhereToWatchEntry[]): WhereToWatchEntry[][] {
  const pages = [];
  for (let start = 0; start < showings.length; start += PAGE) pages.push(showings.slice(start, start + PAGE));
  return pages;
}

/**
 * Returns the price of a showing, or "" if unknown. Some services send a bare amount, and 0 if the title comes with a
 * subscription.
 */
export function priceLabel({ subscription_type, price }: WhereToWatchEntry): string {
  if (subscription_type === 'free') return 'Free';
  const cost = priceText(price);
  if (Number(cost) === 0) return '';
  return Number.isNaN(Number(cost)) ? cost : `₹${cost}`;
}
