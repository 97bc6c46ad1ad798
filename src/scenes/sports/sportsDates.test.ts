import { expect, test, vi } from 'vitest';
import { renderDate, getStartNotice } from './sportsDates';

const parseLocalTime = (day: string, time = '12:00') => new Date(`${day}T${time}:00`).getTime();

test.each([
  ['a single day', '2024-03-05', '2024-03-05', '5th Mar 2024'],
  ['a range within a month', '2024-03-05', '2024-03-09', '5th - 9th Mar 2024'],
  ['a range across two months', '2024-02-28', '2024-03-03', '28th Feb - 3rd Mar 2024'],
  ['a range across two years', '2023-12-30', '2024-01-02', '30th Dec 2023 - 2nd Jan 2024'],
  ['ordinals from 11 to 13', '2024-09-11', '2024-09-13', '11th - 13th Sep 2024'],
  ['ordinals above 20', '2024-09-21', '2024-09-22', '21st - 22nd Sep 2024'],
  ['a future start without an end date', '2024-03-15', undefined, '15th Mar 2024'],
  ['a past start without an end date', '2024-03-05', undefined, '5th - 7th Mar 2024'],
])('formats %s as $3', (_case, start, end, text) =>
  expect(
    renderDate(parseLocalTime(start), end && parseLocalTime(end, '23:00'), parseLocalTime('2024-03-07')),
  ).toBe(text),
);

const MORNING = parseLocalTime('2024-03-05', '09:00');

test.each([
  ['this evening', parseLocalTime('2024-03-05', '19:05'), 'Starts at 7:05 PM IST', '10 Hrs 5 Mins'],
  ['at noon', parseLocalTime('2024-03-05', '12:00'), 'Starts at 12 PM IST', '3 Hrs'],
  ['in an hour and a minute', parseLocalTime('2024-03-05', '10:01'), 'Starts at 10:01 AM IST', '1 Hr 1 Min'],
  ['within a minute', MORNING + 59_000, 'Starts at 9 AM IST', ''],
  [
    'after midnight, but within a day',
    parseLocalTime('2024-03-06', '00:30'),
    'Starts on 6th Mar 2024',
    '15 Hrs 30 Mins',
  ],
  ['tomorrow', parseLocalTime('2024-03-06', '10:00'), 'Starts on 6th Mar 2024', '1 Day to go'],
  [
    'early on the day after tomorrow',
    parseLocalTime('2024-03-07', '01:00'),
    'Starts on 7th Mar 2024',
    '2 Days to go',
  ],
  ['in 30 days', parseLocalTime('2024-04-04'), 'Starts on 4th Apr 2024', '30 Days to go'],
  ['in a month', parseLocalTime('2024-04-05', '08:00'), 'Starts on 5th Apr 2024', '1 Month to go'],
  ['in two and a half months', parseLocalTime('2024-05-20'), 'Starts on 20th May 2024', '2 Months to go'],
  ['in a year and five days', parseLocalTime('2025-03-10'), 'Starts on 10th Mar 2025', '1 Year to go'],
  [
    'in three and a half years',
    parseLocalTime('2027-09-05'),
    'Starts on 5th Sep 2027',
    '3 Years 6 Months to go',
  ],
])('announces a match that starts %s', (_case, start, text, timeLeft) =>
  expect(getStartNotice(start, MORNING)).toEqual({ text, timeLeft }),
);

test('shows half past midnight as 12:30 AM', () =>
  expect(
    getStartNotice(parseLocalTime('2024-03-05', '00:30'), parseLocalTime('2024-03-05', '00:10'))?.text,
  ).toBe('Starts at 12:30 AM IST'));

test.each([
  // Sri Lanka has the same UTC offset as India.
  ['Asia/Colombo', 'Starts at 7:05 PM IST'],
  ['Asia/Dubai', 'Starts at 5:35 PM'],
  ['Europe/London', 'Starts at 1:35 PM'],
])("shows the start in the phone's time zone: $1 in %s", (timeZone, text) => {
  vi.stubEnv('TZ', timeZone);
  expect(getStartNotice('2024-03-05T13:35:00Z', MORNING)?.text).toBe(text);
  vi.unstubAllEnvs();
});

test.each([
  ['starts within the current second', MORNING + 400],
  ['has no date', undefined],
  ['started yesterday', parseLocalTime('2024-03-04')],
])("doesn't announce a match that %s", (_case, start) =>
  expect(getStartNotice(start, MORNING)).toBeUndefined(),
);
