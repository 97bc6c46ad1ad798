import { expect, test } from 'vitest';
import { groupEpisodesBySeason } from './episodes';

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
