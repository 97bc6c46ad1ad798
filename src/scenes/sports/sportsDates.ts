import dayjs from 'dayjs';
import { parseDate, type DateInput } from '@/constants/parseDate';
import { DAY, HOUR, MINUTE, SECOND } from '@/utils/dates';
import { formatCount } from '@/utils/values';

// Formats the dates of tournaments and matches, in the phone's time zone.

/**
 * "1 Year 2 Months to go", "2 Days to go" or "2 Hrs 5 Mins". If there is at least one day left, it counts calendar
 * days, months and years.
 */
function formatTimeUntilStart(start: Date, now: number): string {
  const millisecondsLeft = start.getTime() - now;
  if (millisecondsLeft < DAY) {
    const hours = Math.trunc(millisecondsLeft / HOUR);
    const minutes = Math.trunc(millisecondsLeft / MINUTE) % 60;
    return [hours && formatCount(hours, 'Hr'), minutes && formatCount(minutes, 'Min')]
      .filter(Boolean)
      .join(' ');
  }
  const today = dayjs(now).startOf('day');
  const startDay = dayjs(start).startOf('day');
  const months = startDay.diff(today, 'month');
  if (months === 0) return `${formatCount(startDay.diff(today, 'day'), 'Day')} to go`;
  const years = Math.trunc(months / 12);
  const remainingMonths = months % 12;
  const parts = [
    years && formatCount(years, 'Year'),
    remainingMonths && formatCount(remainingMonths, 'Month'),
  ];
  return `${parts.filter(Boolean).join(' ')} to go`;
}

const ORDINAL_SUFFIXES: Record<number, string> = { 1: 'st', 2: 'nd', 3: 'rd' };
const formatOrdinal = (day: number) =>
  `${day}${((day < 11 || day > 13) && ORDINAL_SUFFIXES[day % 10]) || 'th'}`;

const formatDay = (date: Date) => formatOrdinal(date.getDate());
const formatMonth = (date: Date) => dayjs(date).format('MMM');
const formatDate = (date: Date) => `${formatDay(date)} ${formatMonth(date)} ${date.getFullYear()}`;

const toDate = (date: DateInput, fallback = NaN) => parseDate(date) ?? new Date(fallback);

/**
 * "5th Mar 2024", "5th - 9th Mar 2024", "28th Feb - 3rd Mar 2024" or "30th Dec 2023 - 2nd Jan 2024". After the start, a
 * missing end date counts as today.
 */
export function renderDate(start: DateInput, end?: DateInput, now = Date.now()): string {
  const first = toDate(start);
  const last = toDate(end, now);
  if (Number.isNaN(first.getTime())) return '';
  if (!(last > first) || formatDate(first) === formatDate(last)) return formatDate(first);
  const isSameYear = first.getFullYear() === last.getFullYear();
  if (!isSameYear) return `${formatDate(first)} - ${formatDate(last)}`;
  const isSameMonth = first.getMonth() === last.getMonth();
  return `${formatDay(first)}${isSameMonth ? '' : ` ${formatMonth(first)}`} - ${formatDate(last)}`;
}

/**
 * Returns the milliseconds since the start, rounded to whole seconds. The result is negative before the start, and 0
 * without a date.
 */
export function getTimeSinceStart(start: DateInput, now = Date.now()): number {
  const floorToSecond = (time: number) => Math.floor(time / SECOND) * SECOND;
  return floorToSecond(now) - floorToSecond(toDate(start, now).getTime()) || 0;
}

/** In minutes, as `getTimezoneOffset` returns it. */
const INDIA_TIMEZONE_OFFSET = -330;

/** "7:05 PM IST" on a phone with Indian time, and "5:35 PM" on one in Dubai. */
function formatTime(date: Date): string {
  const hours = date.getHours();
  const minutes = date.getMinutes();
  const time = `${hours % 12 || 12}${minutes ? `:${String(minutes).padStart(2, '0')}` : ''}`;
  const timeZone = date.getTimezoneOffset() === INDIA_TIMEZONE_OFFSET ? ' IST' : '';
  return `${time} ${hours < 12 ? 'AM' : 'PM'}${timeZone}`;
}

/** Returns text such as "Starts at 7 PM IST", and the time left. Undefined after the start or without a date. */
export function getStartNotice(
  start: DateInput,
  now = Date.now(),
): { text: string; timeLeft: string } | undefined {
  if (getTimeSinceStart(start, now) >= 0) return undefined;
  const date = toDate(start);
  const isToday = formatDate(date) === formatDate(new Date(now));
  return {
    text: isToday ? `Starts at ${formatTime(date)}` : `Starts on ${formatDate(date)}`,
    timeLeft: formatTimeUntilStart(date, now),
  };
}
