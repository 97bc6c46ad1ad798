import type { SubscriptionPlan } from '@/constants/records';

/** "499" or "548.90". A price that a service has put in words, such as "₹99 a month", stays as it is. */
export function priceText(price: string | number = ''): string {
  const written = String(price).trim();
  const amount = Number(written);
  return written && Number.isFinite(amount) ? amount.toFixed(2).replace('.00', '') : written;
}

const DAYS = { day: 1, week: 7, month: 30, year: 365 };
type Unit = keyof typeof DAYS;
const UNITS = Object.keys(DAYS) as Unit[];
/** Other words for a term. */
const SAME: Record<string, string> = {
  daily: 'day',
  quarterly: '3 months',
  'half yearly': '6 months',
  annual: 'year',
  annually: 'year',
};

type Duration = SubscriptionPlan['duration'];

/** Servers write a term as "1 month", "3-Months", "monthly" or "P1M", or count the days. Nothing when they say nothing plain. */
function partsOf(duration: Duration = ''): { count: number; unit: Unit } | undefined {
  const isInDays = Number(duration) >= 28;
  const written = `${duration}${isInDays ? ' days' : ''}`.trim().toLowerCase().replace('-', ' ');
  const [, count = '1', word] = /^p?([1-9]\d*)? ?([a-z]+?)(?:s|ly)?\b/.exec(SAME[written] ?? written) ?? [];
  const unit = UNITS.find((name) => word && name.startsWith(word));
  return unit && { count: Number(count), unit };
}

/** Whether two terms are the same, whatever they are called. A year has 12 months, 52 weeks or 365 days. */
export function isSameTerm(one: Duration, other: Duration): boolean {
  const [days, others] = [one, other].map(partsOf).map((parts) => parts && parts.count * DAYS[parts.unit]);
  return days && others ? Math.abs(days - others) <= days / 25 : `${one}` === `${other}`;
}

/** For how long a plan's price pays: "month" or "3 months". A year is the usual term, and taken for granted. */
export function termOf({ duration }: SubscriptionPlan, year = 'yr'): string {
  const { count, unit } = partsOf(duration) ?? { count: 1, unit: 'year' };
  if (isSameTerm(`${count} ${unit}`, 'year')) return year;
  return count === 1 ? unit : `${count} ${unit}s`;
}
