import { describe, expect, test } from 'vitest';
import { getCalendarRange, groupByWeek, toDayNumber, type GetUtcOffset } from './calendarWeeks';

const INDIA: GetUtcOffset = () => 330;
const NEW_YORK: GetUtcOffset = () => -240;
const parseDayNumber = (moment: string, getUtcOffset = INDIA) => toDayNumber(new Date(moment), getUtcOffset);

test.each([
  ['a Wednesday', parseDayNumber('2024-05-15T12:00:00Z'), '2024-05-06', '2024-06-09'],
  ['a Monday', parseDayNumber('2024-05-13T12:00:00Z'), '2024-05-06', '2024-06-09'],
  ['a Sunday', parseDayNumber('2024-05-19T12:00:00Z'), '2024-05-06', '2024-06-09'],
  [
    "a Monday in India, when it's still Sunday in London",
    parseDayNumber('2024-05-19T19:00:00Z'),
    '2024-05-13',
    '2024-06-16',
  ],
  [
    "a Sunday in New York, when it's already Monday in London",
    parseDayNumber('2024-05-20T03:00:00Z', NEW_YORK),
    '2024-05-06',
    '2024-06-09',
  ],
  ['a day in the last week of a year', parseDayNumber('2024-12-25T12:00:00Z'), '2024-12-16', '2025-01-19'],
  [
    "New Year's Day in the middle of a week",
    parseDayNumber('2025-01-01T12:00:00Z'),
    '2024-12-23',
    '2025-01-26',
  ],
  ['a day in the 53rd week of a year', parseDayNumber('2027-01-02T12:00:00Z'), '2026-12-21', '2027-01-24'],
])(
  'on %s, the calendar covers the previous week, the current week and the next three weeks',
  (_day, today, from_date, to_date) => {
    expect(getCalendarRange(today)).toEqual({ from_date, to_date });
  },
);

describe('weeks', () => {
  const groupDates = (dates: (string | undefined)[], now: string, getUtcOffset = INDIA) =>
    groupByWeek(
      dates.map((release_date) => ({ name: release_date, release_date })),
      parseDayNumber(now, getUtcOffset),
      getUtcOffset,
    ).map(({ name, dateRange, titles }) => [name, dateRange, titles.map((title) => title.name)]);

  test('run from Monday to Sunday', () => {
    const dates = ['2024-05-12', '2024-05-13', '2024-05-20', '2024-05-27', '2024-06-09'];
    expect(groupDates(dates, '2024-05-15T12:00:00Z')).toEqual([
      ['Released last week', 'May 06 - 12', ['2024-05-12']],
      ['Releasing this week', 'May 13 - 19', ['2024-05-13']],
      ['Releasing next week', 'May 20 - 26', ['2024-05-20']],
      ['Releasing in next 2 weeks', 'May 27 - Jun 09', ['2024-05-27', '2024-06-09']],
    ]);
  });

  test('can start in one year and end in the next', () => {
    expect(groupDates(['2024-12-31', '2025-01-05', '2025-01-06'], '2024-12-25T12:00:00Z')).toEqual([
      ['Releasing next week', 'Dec 30 - Jan 05', ['2024-12-31', '2025-01-05']],
      ['Releasing in next 2 weeks', 'Jan 06 - 19', ['2025-01-06']],
    ]);
  });

  test('leave out titles released before or after the dates that the calendar covers', () => {
    expect(groupDates(['2024-05-05', '2024-06-10'], '2024-05-15T12:00:00Z')).toEqual([]);
  });

  test('leave out titles without a valid date', () => {
    expect(groupDates([undefined, 'soon'], '2024-05-15T12:00:00Z')).toEqual([]);
  });

  test("follow the phone's time zone", () => {
    const mondayInIndia = '2024-05-12T20:00:00.000Z';
    const now = '2024-05-15T12:00:00Z';
    expect(groupDates([mondayInIndia], now)).toEqual([
      ['Releasing this week', 'May 13 - 19', [mondayInIndia]],
    ]);
    expect(groupDates([mondayInIndia], now, NEW_YORK)).toEqual([
      ['Released last week', 'May 06 - 12', [mondayInIndia]],
    ]);
  });
});
