import { expect, test, vi } from 'vitest';
import { renderDate, getStartNotice } from './eventDates';

const local = (day: string, time = '12:00') => new Date(`${day}T${time}:00`).getTime();

test.each([
  ['one day', '2024-03-05', '2024-03-05', '5th Mar 2024'],
  ['one month', '2024-03-05', '2024-03-09', '5th - 9th Mar 2024'],
  ['two months', '2024-02-28', '2024-03-03', '28th Feb - 3rd Mar 2024'],
  ['two years', '2023-12-30', '2024-01-02', '30th Dec 2023 - 2nd Jan 2024'],
  ['the teens', '2024-09-11', '2024-09-13', '11th - 13th Sep 2024'],
  ['the twenties', '2024-09-21', '2024-09-22', '21st - 22nd Sep 2024'],
  ['no end, and still to come', '2024-03-15', undefined, '15th Mar 2024'],
  ['no end, so until today', '2024-03-05', undefined, '5th - 7th Mar 2024'],
])('formats the dates of an event: %s', (_case, start, end, text) =>
  expect(renderDate(local(start), end && local(end, '23:00'), local('2024-03-07'))).toBe(text),
);

const MORNING = local('2024-03-05', '09:00');

test.each([
  ['this evening', local('2024-03-05', '19:05'), 'Starts at 7:05 PM IST', '10 Hrs 5 Mins'],
  ['at noon', local('2024-03-05', '12:00'), 'Starts at 12 PM IST', '3 Hrs'],
  ['in an hour and a minute', local('2024-03-05', '10:01'), 'Starts at 10:01 AM IST', '1 Hr 1 Min'],
  ['in a moment', MORNING + 59_000, 'Starts at 9 AM IST', ''],
  ['after midnight', local('2024-03-06', '00:30'), 'Starts on 6th Mar 2024', '15 Hrs 30 Mins'],
  ['tomorrow', local('2024-03-06', '10:00'), 'Starts on 6th Mar 2024', '1 Day to go'],
  ['early on the day after', local('2024-03-07', '01:00'), 'Starts on 7th Mar 2024', '2 Days to go'],
  ['in 30 days', local('2024-04-04'), 'Starts on 4th Apr 2024', '30 Days to go'],
  ['in a month', local('2024-04-05', '08:00'), 'Starts on 5th Apr 2024', '1 Month to go'],
  ['in two months and a half', local('2024-05-20'), 'Starts on 20th May 2024', '2 Months to go'],
  ['in a year and five days', local('2025-03-10'), 'Starts on 10th Mar 2025', '1 Year to go'],
  ['in three years and a half', local('2027-09-05'), 'Starts on 5th Sep 2027', '3 Years 6 Months to go'],
])('announces an event that starts %s', (_case, start, text, timeLeft) =>
  expect(getStartNotice(start, MORNING)).toEqual({ text, timeLeft }),
);

test('writes half past midnight with a 12', () =>
  expect(getStartNotice(local('2024-03-05', '00:30'), local('2024-03-05', '00:10'))?.text).toBe(
    'Starts at 12:30 AM IST',
  ));

test.each([
  ['Asia/Colombo', 'Starts at 7:05 PM IST'],
  ['Asia/Dubai', 'Starts at 5:35 PM'],
  ['Europe/London', 'Starts at 1:35 PM'],
])('shows local time in %s, and only labels Indian time', (zone, text) => {
  vi.stubEnv('TZ', zone);
  expect(getStartNotice('2024-03-05T13:35:00Z', MORNING)?.text).toBe(text);
  vi.unstubAllEnvs();
});

test.each([
  ['has just started', MORNING + 400],
  ['has no date', undefined],
  ['is over', local('2024-03-04')],
])('does not announce an event that %s', (_case, start) =>
  expect(getStartNotice(start, MORNING)).toBeUndefined(),
);
