import { expect, test } from 'vitest';
import { getExactTime, renderDate, startNotice } from './eventDates';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

test.each([
  ['a year and five days', 370 * DAY, '4 Days to go'],
  ['61 days', 61 * DAY, '2'],
  ['45 days', 45 * DAY, '1'],
  ['30 days and 23 hours', 30 * DAY + 23 * HOUR, '30 Days to go'],
  ['a day and an hour', 25 * HOUR, '1 Day to go'],
  ['an hour and a minute', 61 * MINUTE, '1 Hr 1 Mins'],
  ['5 hours and 7 minutes', 5 * HOUR + 7 * MINUTE, '5 Hrs 7 Mins'],
  ['exactly 2 hours', 2 * HOUR, ''],
  ['59 minutes', 59 * MINUTE, '59 Mins'],
  ['a minute', MINUTE, '1 Min'],
  ['59 seconds', 59_000, ''],
  ['no time at all', 0, ''],
  ['an hour too late', -HOUR, ''],
])('%s to go', (_case, wait, text) => expect(getExactTime(-wait)).toBe(text));

const local = (day: string, time = '12:00') => new Date(`${day}T${time}:00`).getTime();

test.each([
  ['one day', '2024-03-05', '2024-03-05', '5th Mar 2024'],
  ['one month', '2024-03-05', '2024-03-09', '5th - 9th Mar 2024'],
  ['two months', '2024-02-28', '2024-03-03', '28th Feb - 3rd Mar  2024'],
  ['two years', '2023-12-30', '2024-01-02', '30th Dec - 2nd Jan  2023'],
  ['the teens', '2024-09-11', '2024-09-13', '11th - 13th Sep 2024'],
  ['the twenties', '2024-09-21', '2024-09-22', '21st - 22nd Sep 2024'],
  ['no end, so until today', '2024-03-05', undefined, '5th - 7th Mar 2024'],
])('an event of %s', (_case, start, end, text) =>
  expect(renderDate(local(start), end && local(end, '23:00'), local('2024-03-07'))).toBe(text),
);

const MORNING = local('2024-03-05', '09:00');

test.each([
  ['this evening', local('2024-03-05', '19:05'), 'Starts at 7:05 PM IST', '10 Hrs 5 Mins'],
  ['at noon', local('2024-03-05', '12:00'), 'Starts at 12 PM IST', ''],
  ['after midnight', local('2024-03-06', '00:30'), 'Starts on 6th Mar 2024', '15 Hrs 30 Mins'],
])('an event that starts %s', (_case, start, text, wait) =>
  expect(startNotice(start, MORNING)).toEqual({ text, wait }),
);

test('half past midnight is written with a 12', () =>
  expect(startNotice(local('2024-03-05', '00:30'), local('2024-03-05', '00:10'))?.text).toBe(
    'Starts at 12:30 AM IST',
  ));

test.each([
  ['has just started', MORNING + 400],
  ['has no date', undefined],
  ['is over', MORNING - DAY],
])('an event that %s is not announced', (_case, start) =>
  expect(startNotice(start, MORNING)).toBeUndefined(),
);
