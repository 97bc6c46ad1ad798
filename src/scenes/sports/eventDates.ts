import type { DateInput } from '@/utils/dates';

// When a tournament or match takes place, in the phone's own time zone.

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** 400 years have this many days and months. */
const DAYS = 146_097;
const MONTHS = 4_800;

const MONTH_NAMES = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];

/** "1 Day to go", "2 Hrs 5 Mins". `sinceStart` is in milliseconds, and negative before the start. */
export function getExactTime(sinceStart: number): string {
  if (sinceStart >= 0) return '';
  const wait = -sinceStart;
  const minutes = Math.trunc(wait / MINUTE) % 60;
  const hours = Math.trunc(wait / HOUR) % 24;
  const allDays = Math.trunc(wait / DAY);
  const allMonths = Math.trunc((allDays * MONTHS) / DAYS);
  const days = allDays - Math.ceil((allMonths * DAYS) / MONTHS);
  const months = allMonths % 12;

  if (months >= 1) return `${months}`;
  if (days >= 1) return `${days} ${days === 1 ? 'Day' : 'Days'} to go`;
  if (minutes < 1) return '';
  if (hours >= 1) return `${hours} ${hours === 1 ? 'Hr' : 'Hrs'} ${minutes} Mins`;
  return `${minutes} ${minutes === 1 ? 'Min' : 'Mins'}`;
}

const ENDINGS: Record<number, string> = { 1: 'st', 2: 'nd', 3: 'rd' };
const ordinal = (day: number) =>
  `${day}${(day < 11 || day > 13) && ENDINGS[day % 10] ? ENDINGS[day % 10] : 'th'}`;

const dayOf = (date: Date) => ordinal(date.getDate());
const monthOf = (date: Date) => MONTH_NAMES[date.getMonth()];
const fullDate = (date: Date) => `${dayOf(date)} ${monthOf(date)} ${date.getFullYear()}`;

const read = (date: DateInput, otherwise = NaN) => new Date(date ?? otherwise);

/** "5th Mar 2024", "5th - 9th Mar 2024" or "28th Feb - 3rd Mar  2024". An event without an end lasts until today. */
export function renderDate(start: DateInput, end?: DateInput, now = Date.now()): string {
  const first = read(start);
  const last = read(end, now);
  if (Number.isNaN(first.getTime())) return '';
  if (Number.isNaN(last.getTime()) || fullDate(first) === fullDate(last)) return fullDate(first);
  const isSameMonth = first.getFullYear() === last.getFullYear() && first.getMonth() === last.getMonth();
  return isSameMonth
    ? `${dayOf(first)} - ${fullDate(last)}`
    : `${dayOf(first)} ${monthOf(first)} - ${dayOf(last)} ${monthOf(last)}  ${first.getFullYear()}`;
}

/** Whole seconds, written in milliseconds. Without a date the event counts as starting this very moment. */
export function timeSinceStart(start: DateInput, now = Date.now()): number {
  const inSeconds = (time: number) => Math.floor(time / SECOND) * SECOND;
  return inSeconds(now) - inSeconds(read(start, now).getTime()) || 0;
}

/** "7:05 PM IST". Sports are announced in Indian time, in which most phones are. */
function timeOfDay(date: Date): string {
  const hours = date.getHours();
  const minutes = date.getMinutes();
  const clock = `${hours % 12 || 12}${minutes ? `:${String(minutes).padStart(2, '0')}` : ''}`;
  return `${clock} ${hours < 12 ? 'AM' : 'PM'} IST`;
}

/** "Starts at 7 PM IST" and how long that takes; nothing once the event has started. */
export function startNotice(start: DateInput, now = Date.now()): { text: string; wait: string } | undefined {
  const sinceStart = timeSinceStart(start, now);
  if (sinceStart >= 0) return undefined;
  const date = read(start);
  const isToday = fullDate(date) === fullDate(new Date(now));
  return {
    text: isToday ? `Starts at ${timeOfDay(date)}` : `Starts on ${fullDate(date)}`,
    wait: getExactTime(sinceStart),
  };
}
