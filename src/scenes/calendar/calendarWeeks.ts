import dayjs from 'dayjs';
import { isDateOnly } from '@/constants/parseDate';
import type { TitleRecord } from '@/constants/records';
import { DAY, MINUTE } from '@/utils/dates';

/** Returns how many minutes local time is ahead of UTC at a given moment. */
export type GetUtcOffset = (moment: Date) => number;
export const getDeviceUtcOffset: GetUtcOffset = (moment) => -moment.getTimezoneOffset();

/** Counts days from 1 January 1970, so that daylight saving time doesn't affect calculations with weeks. */
export const toDayNumber = (moment: Date, getUtcOffset: GetUtcOffset): number =>
  Math.floor((moment.getTime() + getUtcOffset(moment) * MINUTE) / DAY);

function getReleaseDay(date: string | undefined, getUtcOffset: GetUtcOffset): number | undefined {
  if (!date) return undefined;
  const moment = new Date(date);
  if (Number.isNaN(moment.getTime())) return undefined;
  return isDateOnly(date) ? moment.getTime() / DAY : toDayNumber(moment, getUtcOffset);
}

/** Day 0 was a Thursday, three days after a Monday. */
const getMonday = (day: number) => day - ((day + 3) % 7);

/** The calendar's weeks, with the last two combined. `from` and `to` are counted in days from this week's Monday. */
const WEEKS = [
  { name: 'Released last week', from: -7, to: -1 },
  { name: 'Releasing this week', from: 0, to: 6 },
  { name: 'Releasing next week', from: 7, to: 13 },
  { name: 'Releasing in next 2 weeks', from: 14, to: 27 },
] as const;
type WeekName = (typeof WEEKS)[number]['name'];

const formatIsoDate = (day: number) => new Date(day * DAY).toISOString().slice(0, 10);

/** Returns the first and the last day of the calendar, in the server's format. */
export function getCalendarRange(today: number) {
  const monday = getMonday(today);
  return {
    from_date: formatIsoDate(monday + WEEKS[0].from),
    to_date: formatIsoDate(monday + WEEKS.at(-1)!.to),
  };
}

/** "May 06 - 12", or "Dec 30 - Jan 05" */
function formatDateRange(from: number, to: number): string {
  const [first, last] = [from, to].map((day) => {
    const [month, date] = dayjs(formatIsoDate(day)).format('MMM DD').split(' ');
    return { month, date };
  });
  return `${first.month} ${first.date} - ${first.month === last.month ? '' : `${last.month} `}${last.date}`;
}

type CalendarWeek = { name: WeekName; dateRange: string; titles: TitleRecord[] };

/** Leaves out titles without a date or outside the calendar's range, and weeks in which no title is visible. */
export function groupByWeek(
  titles: TitleRecord[],
  today: number,
  getUtcOffset: GetUtcOffset,
): CalendarWeek[] {
  const monday = getMonday(today);
  const datedTitles = titles.map((title) => ({
    title,
    day: getReleaseDay(title.release_date, getUtcOffset),
  }));
  return WEEKS.map(({ name, from, to }) => ({
    name,
    dateRange: formatDateRange(monday + from, monday + to),
    titles: datedTitles.flatMap(({ title, day }) =>
      day !== undefined && day >= monday + from && day <= monday + to ? title : [],
    ),
  })).filter((week) => week.titles.some(({ hidden, disliked }) => !hidden && !disliked));
}
