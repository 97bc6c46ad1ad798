import dayjs from 'dayjs';
import { parseDate, type DateInput } from '@/constants/parseDate';

// No screen uses formatTimeAgo, formatTimeAgo1, formatDateAndTime, formatDate, formattedDate or
// checkCurrentDateAndPostedDate yet.

// In milliseconds.
export const SECOND = 1000;
export const MINUTE = 60 * SECOND;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;
const MONTH = 30 * DAY;
const YEAR = 365 * DAY;

const MONTH_NAMES = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sept', 'Oct', 'Nov', 'Dec'];

const DATE_FORMATE = {
  MONTH_FORMATTED: 'MMM DD, YYYY, hh.mm A',
  TIME_FORMATTED: 'hh.mm A, MMM DD, YYYY',
};

const padToTwoDigits = (value: number) => String(value).padStart(2, '0');

// Each row is for ages under `below`. `specialCases` replaces the text for some counts, such as "60 minutes ago"
// with "1 hour ago".
const AGE_FORMATS: { below: number; unit: number; specialCases: Record<number, string>; plural: string }[] = [
  { below: HOUR, unit: MINUTE, specialCases: { 60: '1 hour ago' }, plural: 'minutes ago' },
  { below: DAY, unit: HOUR, specialCases: { 24: '1 day ago' }, plural: 'hours ago' },
  { below: MONTH, unit: DAY, specialCases: { 1: '1 day ago' }, plural: 'days ago' },
  { below: YEAR, unit: MONTH, specialCases: { 1: '1 month ago', 12: '1 year ago' }, plural: 'months ago' },
  { below: Infinity, unit: YEAR, specialCases: { 1: '1 year ago' }, plural: 'years ago' },
];

/** The age, rounded to the nearest unit. */
export function formatTimeAgo(date: DateInput, now = Date.now()): string {
  const parsed = parseDate(date);
  if (!parsed) return '';
  const age = now - parsed.getTime();
  if (age < MINUTE) return Math.round(age / SECOND) === 60 ? '1 minute ago' : 'Few seconds ago';
  const { unit, specialCases, plural } = AGE_FORMATS.find((row) => age < row.below)!;
  const count = Math.round(age / unit);
  return specialCases[count] ?? `${count} ${plural}`;
}

const SHORT_AGE_FORMATS = [
  { unit: MONTH, singular: 'Month ago', plural: 'months ago' },
  { unit: DAY, singular: 'yesterday', plural: 'days ago' },
  { unit: HOUR, singular: 'Hour ago', plural: 'hours ago' },
  { unit: MINUTE, singular: 'Min ago', plural: 'mins ago' },
];

/** The age in whole units, or the date and time if it's more than two months ago. */
export function formatTimeAgo1(date: DateInput, now = Date.now()): string {
  const parsed = parseDate(date);
  if (!parsed) return '';
  const age = Math.floor((now - parsed.getTime()) / SECOND) * SECOND;
  if (age > 2 * MONTH) return getFormattedDateToDisplay(parsed) ?? '';
  const row = SHORT_AGE_FORMATS.find(({ unit }) => age >= unit);
  if (!row) return 'just now';
  const count = Math.floor(age / row.unit);
  return count === 1 ? row.singular : `${count} ${row.plural}`;
}

type CountdownWords = Record<
  'day' | 'days' | 'week' | 'weeks' | 'month' | 'months' | 'year' | 'years',
  string
>;

const LEFT_WORDS: CountdownWords = {
  day: 'day left',
  days: 'days left',
  week: 'week left',
  weeks: 'weeks left',
  month: 'month left',
  months: 'months left',
  year: 'year left',
  years: 'years left',
};

const TO_GO_WORDS: CountdownWords = {
  day: 'day to go',
  days: 'days to go',
  week: 'week to go',
  weeks: 'weeks to go',
  month: 'Month to go',
  months: 'Months to go',
  year: 'Year to go',
  years: 'Years to go',
};

function formatCountdown(date: DateInput, now: number, words: CountdownWords): string {
  const parsed = parseDate(date);
  if (!parsed) return '';
  const remaining = parsed.getTime() - now;
  if (remaining >= YEAR) {
    const years = Math.round(remaining / YEAR);
    return `${years} ${years === 1 ? words.year : words.years}`;
  }
  if (remaining >= MONTH) {
    const months = Math.round(remaining / MONTH);
    if (months === 12) return `1 ${words.year}`;
    return `${months} ${months === 1 ? words.month : words.months}`;
  }
  const days = Math.round(remaining / DAY);
  if (days <= 0) return '';
  if (days < 8) return `${days} ${days === 1 ? words.day : words.days}`;
  const weeks = Math.round(days / 7);
  return `${weeks} ${weeks === 1 ? words.week : words.weeks}`;
}

/** "3 days left", or "" for past dates and the next 12 hours. */
export const formatDateAndWeeks = (date: DateInput, now = Date.now()) =>
  formatCountdown(date, now, LEFT_WORDS);

/** "3 days to go", or "" for past dates and the next 12 hours. */
export const formatDateAndWeeksToGo = (date: DateInput, now = Date.now()) =>
  formatCountdown(date, now, TO_GO_WORDS);

/** "Sept 04, 2023 09:05 PM IST". Doesn't convert the time, because servers send Indian time. */
export function formatDateAndTime(isoText: string): string {
  const match = /^(\d{4})-(\d\d)-(\d\d).(\d\d):(\d\d)/.exec(isoText);
  if (!match) return '';
  const [, year, month, day, hourText, minute] = match;
  const hour = Number(hourText);
  const time = `${padToTwoDigits(hour > 12 ? hour - 12 : hour)}:${minute} ${hour >= 12 ? 'PM' : 'AM'}`;
  return `${MONTH_NAMES[Number(month) - 1]} ${day}, ${year} ${time} IST`;
}

/** "Sep 04, 2023, 09.05 PM", or the date in the given Day.js pattern. Undefined without a date. */
export function getFormattedDateToDisplay(
  date: DateInput,
  pattern = DATE_FORMATE.MONTH_FORMATTED,
): string | undefined {
  const parsed = parseDate(date);
  return parsed && dayjs(parsed).format(pattern);
}

type DateParts = { day: number; month: string; year: number };

function formatDateParts(date: DateInput, format: (parts: DateParts) => string): string {
  const parsed = parseDate(date);
  if (!parsed) return '';
  return format({ day: parsed.getDate(), month: MONTH_NAMES[parsed.getMonth()], year: parsed.getFullYear() });
}

/** "Sept 4, 2023" */
export const formatDate = (date: DateInput) =>
  formatDateParts(date, ({ day, month, year }) => `${month} ${day}, ${year}`);

/** "4 Sept  2023" */
export const formatDateDDMMYY = (date: DateInput) =>
  formatDateParts(date, ({ day, month, year }) => `${day} ${month}  ${year}`);

/** "Sept 4,  2023" */
export const formatDateMMDDYY = (date: DateInput) =>
  formatDateParts(date, ({ day, month, year }) => `${month} ${day},  ${year}`);

/** "04-09-2023" */
export const formattedDate = (date: DateInput) => getFormattedDateToDisplay(date, 'DD-MM-YYYY') ?? '';

export const getYearFromDate = (date: DateInput) => parseDate(date)?.getFullYear();

/** Whether the date is in the future. False without a date. */
export const isInFuture = (date: DateInput, now = Date.now()): boolean =>
  (parseDate(date)?.getTime() ?? now) > now;
export const checkCurrentDateAndPostedDate = isInFuture;

/** The number of full days until the date. Negative if it was at least a day ago, and 0 without a date. */
export function getDaysUntil(date: DateInput, now = Date.now()): number {
  const parsed = parseDate(date);
  return parsed ? Math.trunc((parsed.getTime() - now) / DAY) : 0;
}
