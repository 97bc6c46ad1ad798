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

/** Returns the index of the episode to offer after the second of two episodes. `airDays` are relative to today. */
function getNextIndexAfterLast(airDays: (number | undefined)[], seasons = [1, 1]) {
  const orderedEpisodes = airDays.map((day, index) => ({
    season_number: seasons[index],
    air_date: day === undefined ? day : new Date(Date.now() + day * DAY).toISOString(),
  }));
  return getNextEpisodeIndex({ orderedEpisodes, earlyEpisodeIds: [] }, 1);
}

test.each([
  ['without dates', [undefined, undefined]],
  ['that has ended', [-40, -33]],
  ['that came out on a single day', [-3, -3]],
])('goes back to the first episode after the last one of a series %s', (_case, airDays) =>
  expect(getNextIndexAfterLast(airDays)).toBe(0),
);

test.each([
  ['a weekly series', [-10, -3]],
  ['a daily series', [-1, 0]],
  ['a season that has just begun', [-400, -3], [1, 2]],
])('stays at the newest episode of %s, as another may follow', (_case, airDays, seasons?: number[]) =>
  expect(getNextIndexAfterLast(airDays, seasons)).toBe(1),
);
