import { expect, test } from 'vitest';
import { getEpisodeLabel, playerTitle } from './playerTitles';

test.each([
  [
    'that has a number and a name',
    { season_number: 1, episode_number: 24, name: 'E24. The Storm' },
    'S1 : E24 - The Storm',
    'Season 1 : Episode 24',
  ],
  [
    'that has no number, as in daily shows',
    { season_number: 1, name: 'E3. The Storm' },
    'S1 - E3. The Storm',
    'Season 1 : E3. The Storm',
  ],
  ['that has no name', { season_number: 0, episode_number: 1 }, 'S0 : E1', 'Season 0 : Episode 1'],
  ['that has only a name', { name: 'The Storm' }, 'The Storm', 'The Storm'],
])('labels an episode %s', (_case, episode, playerLabel, buttonLabel) => {
  const state = { titleData: { name: 'Kadal' }, orderedEpisodes: [episode], episodeIndex: 0 };
  expect(playerTitle(state)).toBe(`Kadal • ${playerLabel}`);
  expect(getEpisodeLabel(state)).toBe(buttonLabel);
});
