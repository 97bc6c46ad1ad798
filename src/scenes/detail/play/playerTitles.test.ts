import { expect, test } from 'vitest';
import { episodeLabel, playerTitle } from './playerTitles';

test.each([
  [
    'of a season',
    { season_number: 1, episode_number: 24, name: 'E24. The Storm' },
    'S1 : E24 - The Storm',
    'Season 1 : Episode 24',
  ],
  [
    'of a daily show',
    { season_number: 1, name: 'E3. The Storm' },
    'S1 - E3. The Storm',
    'Season 1 : E3. The Storm',
  ],
  ['without a name', { season_number: 0, episode_number: 1 }, 'S0 : E1', 'Season 0 : Episode 1'],
  ['with a name alone', { name: 'The Storm' }, 'The Storm', 'The Storm'],
])('names an episode %s', (_which, episode, inPlayer, onButton) => {
  const playing = { titleData: { name: 'Kadal' }, orderedEpisodes: [episode], episodeIndex: 0 };
  expect(playerTitle(playing)).toBe(`Kadal • ${inPlayer}`);
  expect(episodeLabel(playing)).toBe(onButton);
});
