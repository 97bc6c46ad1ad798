import type { WhereToWatchEntry } from '@/constants/records';
import { formatPrice } from '@/utils/price';

/**
 * Returns a watch option's price or "Free", or "" if it has no price of its own. Some services send just a number,
 * which is 0 if the title is included in a subscription.
 */
export function getPriceLabel({ subscription_type, price }: WhereToWatchEntry): string {
  if (subscription_type === 'free') return 'Free';
  const amount = formatPrice(price);
  if (Number(amount) === 0) return '';
  return Number.isNaN(Number(amount)) ? amount : `₹${amount}`;
}
