import type { SubscriptionPlan } from '@/constants/records';

/** "499" or "548.90". Prices in words, such as "₹99 a month", stay as they are. */
export function formatPrice(price: string | number = ''): string {
  const text = String(price).trim();
  const amount = Number(text);
  return text && Number.isFinite(amount) ? amount.toFixed(2).replace('.00', '') : text;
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
  const text = `${duration}${isInDays ? ' days' : ''}`.trim().toLowerCase().replace('-', ' ');
  const [, count = '1', word] = /^p?([1-9]\d*)? ?([a-z]+?)(?:s|ly)?\b/.exec(SYNONYMS[text] ?? text) ?? [];
  const unit = UNITS.find((name) => word && name.startsWith(word));
  return unit && { count: Number(count), unit };
}

/** Whether two terms are equally long, in any format. A year has 12 months, 52 weeks or 365 days. */
export function isSameDuration(a: Duration, b: Duration): boolean {
  const [days, otherDays] = [a, b].map(parseDuration).map((parts) => parts && parts.count * DAYS[parts.unit]);
  return days && otherDays ? Math.abs(days - otherDays) <= days / 25 : `${a}` === `${b}`;
}

/** The term that a plan's price covers, such as "month" or "3 months". Defaults to a year. */
export function formatPlanPeriod({ duration }: SubscriptionPlan, yearText = 'yr'): string {
  const { count, unit } = parseDuration(duration) ?? { count: 1, unit: 'year' };
  if (isSameDuration(`${count} ${unit}`, 'year')) return yearText;
  return count === 1 ? unit : `${count} ${unit}s`;
}
