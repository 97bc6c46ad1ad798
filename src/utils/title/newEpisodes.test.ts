import { expect, test } from 'vitest';
import { hasNewEpisodes } from './newEpisodes';

const NOW = '2024-03-31T09:00:00+05:30';

test.each([
  ['a series has new episodes if one came out yesterday', 'show', ['2024-03-30T23:00:00+05:30'], true],
  ['a series has new episodes if one came out 30 days ago', 'show', ['2024-03-01'], true],
  ['a series has no new episodes if the last one came out 31 days ago', 'show', ['2024-02-29'], false],
  [
    'a series has no new episodes if the only one came out today',
    'show',
    ['2024-03-31T00:10:00+05:30'],
    false,
  ],
  [
    'a series has no new episodes if one is upcoming, even if another is recent',
    'show',
    ['2024-04-02', '2024-03-20'],
    false,
  ],
  [
    'a series has new episodes if one is recent, even if others are old or have invalid dates',
    'show',
    ['soon', '2024-03-20', '2023-01-01'],
    true,
  ],
  ['a series has no new episodes if all dates are invalid', 'show', ['soon'], false],
  ['a series has no new episodes if no episode has a date', 'show', [], false],
  ['a film has no new episodes, even if its record lists a recent one', 'movie', ['2024-03-20'], false],
])('%s', (_case, content_type, dates, expected) => {
  const episodes = [{}, ...dates.map((air_date) => ({ air_date }))];
  expect(hasNewEpisodes({ content_type, episodes }, NOW)).toBe(expected);
});
