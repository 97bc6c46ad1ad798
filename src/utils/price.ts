import type { SubscriptionPlan } from '@/constants/records';

/** "499" or "548.90". Prices in words, such as "₹99 a month", stay as they are. */
export function formatPrice(price: string | number = ''): string {
  const written = String(price).trim();
  const amount = Number(written);
  return written && Number.isFinite(amount) ? amount.toFixed(2).replace('.00', '') : written;
}

const DAYS = { day: 1, week: 7, month: 30, year: 365 };
type Unit = keyof typeof DAYS;
const UNITS = Object.keys(DAYS) as Unit[];
/** Synonyms for terms. */
const SYNONYMS: Record<string, string> = {
  daily: 'day',
  quarterly: '3 months',
  'half yearly': '6 months',
  annual: 'year',
  annually: 'year',
};

type Duration = SubscriptionPlan['duration'];

/** Parses terms such as "1 month", "3-Months", "monthly" or "P1M", or a number of days. Undefined if unclear. */
function parseDuration(duration: Duration = ''): { count: number; unit: Unit } | undefined {
  const isInDays = Number(duration) >= 28;
  const written = `${duration}${isInDays ? ' days' : ''}`.trim().toLowerCase().replace('-', ' ');
  const [, count = '1', word] =
    /^p?([1-9]\d*)? ?([a-z]+?)(?:s|ly)?\b/.exec(SYNONYMS[written] ?? written) ?? [];
  const unit = UNITS.find((name) => word && name.startsWith(word));
  return unit && { count: Number(count), unit };
}

/** Whether two terms are equally long, however they're written. A year has 12 months, 52 weeks or 365 days. */
export function isSameDuration(one: Duration, other: Duration): boolean {
  const [days, others] = [one, other]
    .map(parseDuration)
    .map((parts) => parts && parts.count * DAYS[parts.unit]);
  return days && others ? Math.abs(days - others) <= days / 25 : `${one}` === `${other}`;
}

/** The term that a plan's price covers, such as "month" or "3 months". Defaults to a year. */
export function formatPlanPeriod({ duration }: SubscriptionPlan, year = 'yr'): string {
  const { count, unit } = parseDuration(duration) ?? { count: 1, unit: 'year' };
  if (isSameDuration(`${count} ${unit}`, 'year')) return year;
  return count === 1 ? unit : `${count} ${unit}s`;
}
