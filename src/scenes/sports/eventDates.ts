import dayjs from 'dayjs';
import { parseDate, type DateInput } from '@/constants/parseDate';
import { DAY, HOUR, MINUTE, SECOND } from '@/utils/dates';
import { formatCount } from '@/utils/values';

// When a tournament or match takes place, in the phone's own time zone.

/**
 * "1 Year 2 Months to go", "2 Days to go" or "2 Hrs 5 Mins". From one day on, it counts calendar days, months and
 * years.
 */
function countdownText(start: Date, now: number): string {
  const wait = start.getTime() - now;
  if (wait < DAY) {
    const hours = Math.trunc(wait / HOUR);
    const minutes = Math.trunc(wait / MINUTE) % 60;
    return [hours && formatCount(hours, 'Hr'), minutes && formatCount(minutes, 'Min')]
      .filter(Boolean)
      .join(' ');
  }
  const today = dayjs(now).startOf('day');
  const day = dayjs(start).startOf('day');
  const months = day.diff(today, 'month');
  if (months === 0) return `${formatCount(day.diff(today, 'day'), 'Day')} to go`;
  const years = Math.trunc(months / 12);
  const rest = months % 12;
  return `${[years && formatCount(years, 'Year'), rest && formatCount(rest, 'Month')].filter(Boolean).join(' ')} to go`;
}

const ORDINAL_SUFFIXES: Record<number, string> = { 1: 'st', 2: 'nd', 3: 'rd' };
const ordinal = (day: number) =>
  `${day}${(day < 11 || day > 13) && ORDINAL_SUFFIXES[day % 10] ? ORDINAL_SUFFIXES[day % 10] : 'th'}`;

const dayOf = (date: Date) => ordinal(date.getDate());
const monthOf = (date: Date) => dayjs(date).format('MMM');
const fullDate = (date: Date) => `${dayOf(date)} ${monthOf(date)} ${date.getFullYear()}`;

const toDate = (date: DateInput, otherwise = NaN) => parseDate(date) ?? new Date(otherwise);

/**
 * "5th Mar 2024", "5th - 9th Mar 2024", "28th Feb - 3rd Mar 2024" or "30th Dec 2023 - 2nd Jan 2024". An event without
 * an end lasts until today.
 */
export function renderDate(start: DateInput, end?: DateInput, now = Date.now()): string {
  const first = toDate(start);
  const last = toDate(end, now);
  if (Number.isNaN(first.getTime())) return '';
  if (!(last > first) || fullDate(first) === fullDate(last)) return fullDate(first);
  const isSameYear = first.getFullYear() === last.getFullYear();
  if (!isSameYear) return `${fullDate(first)} - ${fullDate(last)}`;
  const isSameMonth = first.getMonth() === last.getMonth();
  return `${dayOf(first)}${isSameMonth ? '' : ` ${monthOf(first)}`} - ${fullDate(last)}`;
}

/**
 * Returns the time since the start in milliseconds, rounded to whole seconds. Events without a date count as starting
 * at this moment.
 */
export function timeSinceStart(start: DateInput, now = Date.now()): number {
  const inSeconds = (time: number) => Math.floor(time / SECOND) * SECOND;
  return inSeconds(now) - inSeconds(toDate(start, now).getTime()) || 0;
}

/** As returned by `getTimezoneOffset`. */
const INDIA_TIMEZONE_OFFSET = -330;

/** "7:05 PM IST" on a phone with Indian time, and "5:35 PM" on one in Dubai. */
function timeOfDay(date: Date): string {
  const hours = date.getHours();
  const minutes = date.getMinutes();
  const clock = `${hours % 12 || 12}${minutes ? `:${String(minutes).padStart(2, '0')}` : ''}`;
  const zone = date.getTimezoneOffset() === INDIA_TIMEZONE_OFFSET ? ' IST' : '';
  return `${clock} ${hours < 12 ? 'AM' : 'PM'}${zone}`;
}

/** Returns "Starts at 7 PM IST" and the time left. Undefined once the event has started. */
export function getStartNotice(
  start: DateInput,
  now = Date.now(),
): { text: string; timeLeft: string } | undefined {
  if (timeSinceStart(start, now) >= 0) return undefined;
  const date = toDate(start);
  const isToday = fullDate(date) === fullDate(new Date(now));
  return {
    text: isToday ? `Starts at ${timeOfDay(date)}` : `Starts on ${fullDate(date)}`,
    timeLeft: countdownText(date, now),
  };
}
