import type { SubscriptionPlan } from '@/constants/records';

/** "499" or "548.90". Prices in words, such as "₹99 a month", stay as they are. */
export function formatPrice(price: string | number = ''): string {
  const text = String(price).trim();
  const amount = Number(text);
  return text && Number.isFinite(amount) ? amount.toFixed(2).replace('.00', '') : text;
}

const DAYS_PER_UNIT = { day: 1, week: 7, month: 30, year: 365 };
type Unit = keyof typeof DAYS_PER_UNIT;
const UNITS = Object.keys(DAYS_PER_UNIT) as Unit[];
/** Terms that the pattern below can't parse. */
const SYNONYMS: Record<string, string> = {
  daily: 'day',
  quarterly: '3 months',
  'half yearly': '6 months',
  annual: 'year',
  annually: 'year',
};

type Term = SubscriptionPlan['duration'];

/**
 * Parses terms such as "1 month", "3-Months", "monthly" or "P1M". Numbers of 28 or more are in days. Returns undefined
 * if the term is unclear.
 */
function parseTerm(duration: Term = ''): { count: number; unit: Unit } | undefined {
  const isInDays = Number(duration) >= 28;
  const text = `${duration}${isInDays ? ' days' : ''}`.trim().toLowerCase().replace('-', ' ');
  const [, count = '1', word] = /^p?([1-9]\d*)? ?([a-z]+?)(?:s|ly)?\b/.exec(SYNONYMS[text] ?? text) ?? [];
  const unit = UNITS.find((name) => word && name.startsWith(word));
  return unit && { count: Number(count), unit };
}

/**
 * Whether two terms are equally long, whatever their format. Allows a difference of 4%, so that 31 days equal a month,
 * and 12 months a year. Unclear terms must be identical.
 */
export function isSameTerm(a: Term, b: Term): boolean {
  const [days, otherDays] = [a, b]
    .map(parseTerm)
    .map((term) => term && term.count * DAYS_PER_UNIT[term.unit]);
  return days && otherDays ? Math.abs(days - otherDays) <= days / 25 : `${a}` === `${b}`;
}

/** The term that a plan's price covers, such as "month" or "3 months". Defaults to a year. */
export function formatPlanTerm({ duration }: SubscriptionPlan, yearText = 'yr'): string {
  const { count, unit } = parseTerm(duration) ?? { count: 1, unit: 'year' };
  if (isSameTerm(`${count} ${unit}`, 'year')) return yearText;
  return count === 1 ? unit : `${count} ${unit}s`;
}
