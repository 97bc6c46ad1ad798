import dayjs from 'dayjs';
import { parseDate } from '@/constants/parseDate';
import type { TitleRecord } from '@/constants/records';

const MAX_AGE_IN_DAYS = 30;

/** Whether the newest episode of a show came out within the last 30 days, not counting today. */
export function hasNewEpisodes(title?: TitleRecord | null, now: dayjs.ConfigType = Date.now()): boolean {
  if (title?.content_type !== 'show') return false;
  const airDates = (title.episodes ?? [])
    .map(({ air_date }) => parseDate(air_date)?.getTime())
    .filter((time) => time !== undefined);
  if (airDates.length === 0) return false;
  const age = dayjs(now)
    .startOf('day')
    .diff(dayjs(Math.max(...airDates)).startOf('day'), 'day');
  return age >= 1 && age <= MAX_AGE_IN_DAYS;
}
