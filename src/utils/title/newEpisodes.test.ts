import { expect, test } from 'vitest';
import { hasNewEpisodes } from './newEpisodes';

const NOW = '2024-03-31T09:00:00+05:30';

test.each([
  ['a show with an episode from yesterday has new episodes', 'show', ['2024-03-30T23:00:00+05:30'], true],
  ['a show with an episode from 30 days ago has new episodes', 'show', ['2024-03-01'], true],
  ['a show with an episode from 31 days ago has no new episodes', 'show', ['2024-02-29'], false],
  ['a show with an episode from today has no new episodes', 'show', ['2024-03-31T00:10:00+05:30'], false],
  [
    'a show with an upcoming and a recent episode has no new episodes',
    'show',
    ['2024-04-02', '2024-03-20'],
    false,
  ],
  [
    'a show with a recent episode, an old one and one with an invalid date has new episodes',
    'show',
    ['soon', '2024-03-20', '2023-01-01'],
    true,
  ],
  ['a show with only invalid dates has no new episodes', 'show', ['soon'], false],
  ['a show with an episode without a date has no new episodes', 'show', [], false],
  ['a film with a recent episode has no new episodes', 'movie', ['2024-03-20'], false],
])('%s', (_case, content_type, dates, expected) => {
  const episodes = [{}, ...dates.map((air_date) => ({ air_date }))];
  expect(hasNewEpisodes({ content_type, episodes }, NOW)).toBe(expected);
});
