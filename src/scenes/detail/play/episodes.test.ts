import { expect, test } from 'vitest';
import { DAY } from '@/utils/dates';
import { getNextEpisodeIndex, groupEpisodesBySeason } from './episodes';

test('sorts episodes without numbers by date', () => {
  const airDates = ['2024-03-06T18:30:00Z', '2024-03-05', undefined, undefined];
  const ordered = groupEpisodesBySeason(airDates.map((air_date) => ({ season_number: 1, air_date })));
  expect(ordered.map(({ air_date }) => air_date)).toEqual([airDates[1], airDates[0], undefined, undefined]);
});

const parseEpisodes = (text: string) =>
  text.split(' ').map((code) => {
    const [, season, episode] = /S(.*)E(.*)/.exec(code)!;
    return { season_number: season ? Number(season) : undefined, episode_number: Number(episode) };
  });

test.each([
  ['seasons by number, not by text', 'S10E1 S2E1 S1E1', 'S1E1 S2E1 S10E1'],
  ['episodes within their season', 'S2E2 S1E3 S2E1 S1E1', 'S1E1 S1E3 S2E1 S2E2'],
  ['episodes by number, not by text', 'S1E10 S1E2 S1E1', 'S1E1 S1E2 S1E10'],
  ['specials first and invalid seasons last', 'SE1 S1E1 S-1E2 S0E2 SE3 S0E1', 'S0E1 S0E2 S1E1 SE1 SE3 S-1E2'],
])('sorts %s', (_case, received, expected) =>
  expect(groupEpisodesBySeason(parseEpisodes(received))).toEqual(parseEpisodes(expected)),
);

test.each([
  ['a series without dates', 'the first episode', [undefined, undefined], 0],
  ['a series that has ended', 'the first episode', [-40, -33], 0],
  ['a season that came out on a single day', 'the first episode', [-3, -3], 0],
  ['a weekly series', 'the same episode', [-10, -3], 1],
  ['a daily series', 'the same episode', [-1, 0], 1],
  ['a season that has just begun', 'the same episode', [-400, -3], 1, [1, 2]],
])('after the last episode of %s, offers %s', (_case, _offer, days, nextIndex, seasons = [1, 1]) => {
  const orderedEpisodes = days.map((day, index) => ({
    season_number: seasons[index],
    air_date: day === undefined ? day : new Date(Date.now() + day * DAY).toISOString(),
  }));
  expect(getNextEpisodeIndex({ orderedEpisodes, earlyEpisodeIds: [] }, 1)).toBe(nextIndex);
});
