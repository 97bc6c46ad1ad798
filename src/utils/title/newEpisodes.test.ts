import { expect, test } from 'vitest';
import { hasNewEpisodes } from './newEpisodes';

const NOW = '2024-03-31T09:00:00+05:30';

test.each([
  ['show', ['2024-03-30T23:00:00+05:30'], true],
  ['show', ['2024-03-01'], true],
  ['show', ['2024-02-29'], false],
  ['show', ['2024-03-31T00:10:00+05:30'], false],
  ['show', ['2024-04-02', '2024-03-20'], false],
  ['show', ['soon', '2024-03-20', '2023-01-01'], true],
  ['show', ['soon'], false],
  ['show', [], false],
  ['movie', ['2024-03-20'], false],
])('checks whether a %s with episodes from %j has new ones: %s', (content_type, dates, isNew) => {
  const episodes = [{}, ...dates.map((air_date) => ({ air_date }))];
  expect(hasNewEpisodes({ content_type, episodes }, NOW)).toBe(isNew);
});
