import type { SubscriptionPlan } from '@/constants/records';

/** "499" or "548.90". A price that a service has put in words, such as "₹99 a month", stays as it is. */
export function priceText(price: string | number = ''): string {
  const written = String(price).trim();
  const amount = Number(written);
  return written && Number.isFinite(amount) ? amount.toFixed(2).replace('.00', '') : written;
}

const UNITS = ['day', 'week', 'month', 'year'];
const ONE_YEAR = ['year', '12 months', '52 weeks', '365 days'];
/** Other words for a term. */
const SAME: Record<string, string> = { daily: 'day', quarterly: '3 months', 'half yearly': '6 months' };

/**
 * For how long a plan's price pays: "month" or "3 months". Servers write that as "1 month", "3-Months", "monthly" or
 * "P1M", or count the days. A year is the usual term, and taken for granted where they say nothing plain.
 */
export function termOf({ duration = '' }: SubscriptionPlan, year = 'yr'): string {
  const isInDays = Number(duration) >= 28;
  const written = `${duration}${isInDays ? ' days' : ''}`.trim().toLowerCase().replace('-', ' ');
  const [, count = '1', word] = /^p?([1-9]\d*)? ?([a-z]+?)(?:s|ly)?\b/.exec(SAME[written] ?? written) ?? [];
  const unit = UNITS.find((name) => word && name.startsWith(word));
  if (!unit) return year;
  const term = count === '1' ? unit : `${count} ${unit}s`;
  return ONE_YEAR.includes(term) ? year : term;
}
