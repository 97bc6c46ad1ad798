import dayjs from 'dayjs';
import type { TitleRecord } from '@/constants/records';
import { UI_TEXT } from '@/theme/uiText';
import { hasNewEpisodes } from '@/utils/title/newEpisodes';

/** Keyed by the number of days until the release. */
const RELEASE_BADGES: Record<number, string | undefined> = {
  0: UI_TEXT.todayUpperCaseText,
  1: UI_TEXT.tomorrowUpperCaseText,
};

/** Returns a title's badges in the calendar, such as "TODAY". */
export function getCalendarBadges(title: TitleRecord, now: dayjs.ConfigType = Date.now()): string[] {
  const today = dayjs(now).startOf('day');
  // Without a date, `dayjs` would return the current time, so pass `NaN` to get an invalid date.
  const releaseDay = dayjs(title.release_date || Number.NaN).startOf('day');
  const releaseBadge = releaseDay.isValid() ? RELEASE_BADGES[releaseDay.diff(today, 'day')] : undefined;
  return [hasNewEpisodes(title, now) && UI_TEXT.newEpisodesUpperCaseText, releaseBadge].filter(
    (badge) => !!badge,
  ) as string[];
}
