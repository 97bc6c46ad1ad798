import { describe, expect, test, vi } from 'vitest';
import {
  checkCurrentDateAndPostedDate,
  formatDate,
  formatDateAndTime,
  formatDateAndWeeks,
  formatDateAndWeeksToGo,
  formatDateDDMMYY,
  formatDateMMDDYY,
  formatTimeAgo,
  formatTimeAgo1,
  formattedDate,
  getFormattedDateToDisplay,
  getYearFromDate,
} from './dates';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const NOW = new Date(2024, 1, 29, 12).getTime();

test.each([
  ['minus one hour', -HOUR, 'Few seconds ago', 'just now'],
  ['59.4 seconds', 59.4 * SECOND, 'Few seconds ago', 'just now'],
  ['59.6 seconds', 59.6 * SECOND, '1 minute ago', 'just now'],
  ['one minute', MINUTE, '1 minutes ago', 'Min ago'],
  ['90 seconds', 90 * SECOND, '2 minutes ago', 'Min ago'],
  ['59.6 minutes', 59.6 * MINUTE, '1 hour ago', '59 mins ago'],
  ['2 hours', 2 * HOUR, '2 hours ago', '2 hours ago'],
  ['23.6 hours', 23.6 * HOUR, '1 day ago', '23 hours ago'],
  ['26 hours', 26 * HOUR, '1 day ago', 'yesterday'],
  ['29 days', 29 * DAY, '29 days ago', '29 days ago'],
  ['45 days', 45 * DAY, '2 months ago', 'Month ago'],
  ['60 days', 60 * DAY, '2 months ago', '2 months ago'],
  ['61 days', 61 * DAY, '2 months ago', 'Dec 30, 2023, 12.00 PM'],
  ['364 days', 364 * DAY, '1 year ago', 'Mar 02, 2023, 12.00 PM'],
  ['400 days', 400 * DAY, '1 year ago', 'Jan 25, 2023, 12.00 PM'],
])(
  'formats an age of %s as $2 in formatTimeAgo, and as $3 in formatTimeAgo1',
  (_case, age, timeAgo, timeAgo1) => {
    expect(formatTimeAgo(new Date(NOW - age), NOW)).toBe(timeAgo);
    expect(formatTimeAgo1(new Date(NOW - age), NOW)).toBe(timeAgo1);
  },
);

test.each([
  ['in 12 hours', 12 * HOUR, '1 day left', '1 day to go'],
  ['in 7 days', 7 * DAY, '7 days left', '7 days to go'],
  ['in 10 days', 10 * DAY, '1 week left', '1 week to go'],
  ['in 29 days', 29 * DAY, '4 weeks left', '4 weeks to go'],
  ['in 40 days', 40 * DAY, '1 month left', '1 Month to go'],
  ['in 100 days', 100 * DAY, '3 months left', '3 Months to go'],
  ['in 360 days', 360 * DAY, '1 year left', '1 Year to go'],
  ['in 400 days', 400 * DAY, '1 year left', '1 Year to go'],
  ['in 800 days', 800 * DAY, '2 years left', '2 Years to go'],
])('counts down to a date %s: $2 or $3', (_case, remaining, left, toGo) => {
  expect(formatDateAndWeeks(new Date(NOW + remaining), NOW)).toBe(left);
  expect(formatDateAndWeeksToGo(new Date(NOW + remaining), NOW)).toBe(toGo);
});

test.each([
  ['in the past', -DAY],
  ['in 10 hours', 10 * HOUR],
])("doesn't count down to a date %s", (_case, remaining) => {
  expect(formatDateAndWeeks(new Date(NOW + remaining), NOW)).toBe('');
  expect(formatDateAndWeeksToGo(new Date(NOW + remaining), NOW)).toBe('');
});

test.each([
  ['2023-09-04T21:05:00', 'Sept 04, 2023 09:05 PM IST'],
  ['2023-01-10T12:30:00.000Z', 'Jan 10, 2023 12:30 PM IST'],
  ['2023-12-31 00:07', 'Dec 31, 2023 00:07 AM IST'],
])('keeps the Indian time that the server sends: "%s" becomes "%s"', (isoText, expected) =>
  expect(formatDateAndTime(isoText)).toBe(expected),
);

test('returns an empty string for text without a date', () => expect(formatDateAndTime('soon')).toBe(''));

describe('a formatted date', () => {
  test('uses the local day, even at New Year', () => {
    // 19:00 in London is half past midnight in India.
    const date = '2023-12-31T19:00:00.000Z';
    expect(formatDate(date)).toBe('Jan 1, 2024');
    expect(formatDateDDMMYY(date)).toBe('1 Jan  2024');
    expect(formatDateMMDDYY(date)).toBe('Jan 1,  2024');
    expect(formattedDate(date)).toBe('01-01-2024');
    expect(getYearFromDate(date)).toBe(2024);
    expect(getFormattedDateToDisplay(date)).toBe('Jan 01, 2024, 12.30 AM');
  });

  test.each([1693833600000, '1693833600000'])('accepts milliseconds: %j', (date) => {
    expect(formatDate(date)).toBe('Sept 4, 2023');
  });

  test('shortens September to "Sept", or to "Sep" in a pattern', () => {
    expect(formatDateDDMMYY('2023-09-04')).toBe('4 Sept  2023');
    expect(getFormattedDateToDisplay('2023-09-04', 'D MMM')).toBe('4 Sep');
  });

  test.each([undefined, null, '', 'soon', '0', '0000-00-00', '0001-01-01T00:00:00Z'])(
    'is empty or undefined without a valid date: %j',
    (date) => {
      expect(formatDate(date)).toBe('');
      expect(formatDateAndWeeks(date)).toBe('');
      expect(formatTimeAgo(date)).toBe('');
      expect(getFormattedDateToDisplay(date)).toBeUndefined();
      expect(getYearFromDate(date)).toBeUndefined();
    },
  );
});

test.each([
  ['a date one millisecond from now is in the future', NOW + 1, true],
  ['the current time is not in the future', NOW, false],
  ['a missing date is not in the future', undefined, false],
])('%s', (_case, date, isFuture) => expect(checkCurrentDateAndPostedDate(date, NOW)).toBe(isFuture));

test('a date without a time stays on the same day in American time zones', () => {
  vi.stubEnv('TZ', 'America/New_York');
  expect(new Date('2024-12-21T00:00Z').getDate()).toBe(20);
  expect(formatDate('2024-12-21')).toBe('Dec 21, 2024');
  vi.unstubAllEnvs();
});
