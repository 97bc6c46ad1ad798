import { expect, test } from 'vitest';
import { groupEpisodesBySeason } from './episodes';

test('the episodes of a daily show follow their days, and those without a day stay where they are', () => {
  const days = ['2024-03-06T18:30:00Z', '2024-03-05', undefined, undefined];
  const ordered = groupEpisodesBySeason(days.map((air_date) => ({ season_number: 1, air_date })));
  expect(ordered.map(({ air_date }) => air_date)).toEqual([days[1], days[0], undefined, undefined]);
});

const episodes = (text: string) =>
  text.split(' ').map((code) => {
    const [, season, episode] = /S(.*)E(.*)/.exec(code)!;
    return { season_number: season ? Number(season) : undefined, episode_number: Number(episode) };
  });

test.each([
  ['seasons by number, not by text', 'S10E1 S2E1 S1E1', 'S1E1 S2E1 S10E1'],
  ['episodes within their season', 'S2E2 S1E3 S2E1 S1E1', 'S1E1 S1E3 S2E1 S2E2'],
  ['specials first, what has no number last', 'SE1 S1E1 S-1E2 S0E2 SE3 S0E1', 'S0E1 S0E2 S1E1 SE1 SE3 S-1E2'],
])('%s', (_rule, given, expected) =>
  expect(groupEpisodesBySeason(episodes(given))).toEqual(episodes(expected)),
);
