import { expect, test } from 'vitest';
import { formatRuntime, formatEpisodeCounts } from './factText';

test.each([
  [135, '2 Hr 15 Min'],
  [120, '2 Hr'],
  [45, '45 Min'],
  [90.5, '1 Hr 31 Min'],
])('formats %s minutes as "%s"', (minutes, text) => expect(formatRuntime(minutes)).toBe(text));

test('formats an unknown runtime as an empty string', () => {
  expect(formatRuntime(0)).toBe('');
  expect(formatRuntime(undefined)).toBe('');
});

test('counts all episodes, but each season only once', () => {
  const createSeason = (season_number: number) => ({ season_number });
  expect(formatEpisodeCounts([createSeason(1), createSeason(1)])).toEqual(['1 Season', '2 Episode']);
  expect(formatEpisodeCounts([createSeason(3), createSeason(1), createSeason(2), createSeason(1)])).toEqual([
    '3 Seasons',
    '4 Episode',
  ]);
  expect(formatEpisodeCounts([])).toEqual([]);
});
