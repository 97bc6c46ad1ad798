import { expect, test } from 'vitest';
import {
  episodeChoiceReducer,
  createEpisodeChoice,
  chosenEpisodes,
  seasonOptions,
  yearOptions,
} from './episodeLists';

const episode = (season_number: number, episode_number: number, air_date?: string) => ({
  season_number,
  episode_number,
  air_date,
});
const EPISODES = [
  episode(2, 1, '2022-12-30'),
  episode(2, 2, '2023-01-06'),
  episode(1, 3, '2023-05-01'),
  episode(1, 1, '2023-04-10'),
  episode(0, 1),
];
const seasons = seasonOptions(EPISODES);
const years = yearOptions(EPISODES);

test('lists each season and year once, in the order of the episodes', () => {
  expect(seasons.map(({ value }) => value)).toEqual(['Season 2', 'Season 1', 'Season 0']);
  expect(years.map(({ value }) => value)).toEqual([2022, 2023]);
});

test('starts with season 1 or, without one, with the first season', () => {
  expect(createEpisodeChoice(seasons).season).toBe(1);
  expect(createEpisodeChoice(seasons.slice(0, 1)).season).toBe(2);
  expect(createEpisodeChoice([]).season).toBe(-1);
});

test('offers episodes without a season as an option of their own', () => {
  const special = { air_date: '2024-01-01' };
  const all = [...EPISODES, special];
  const [other] = seasonOptions(all).slice(-1);
  expect(other.value).toBe('Other Episodes');
  const choice = episodeChoiceReducer(createEpisodeChoice(seasons), { type: 'seasonChosen', id: other.id });
  expect(chosenEpisodes(all, years, choice)).toEqual([special]);
});

test('filters by either season or year, and sorts both ways', () => {
  let choice = createEpisodeChoice(seasons);
  const shown = () =>
    chosenEpisodes(EPISODES, years, choice).map((one) => `${one.season_number}.${one.episode_number}`);
  expect(shown()).toEqual(['1.1', '1.3']);
  choice = episodeChoiceReducer(choice, { type: 'sortPressed' });
  expect(shown()).toEqual(['1.3', '1.1']);
  choice = episodeChoiceReducer(choice, { type: 'yearChosen', id: 1 });
  expect(choice.season).toBe(-1);
  expect(shown()).toEqual(['1.1', '2.2', '1.3']);
  // Choosing `NONE` changes nothing.
  expect(episodeChoiceReducer(choice, { type: 'seasonChosen', id: -1 })).toBe(choice);
  choice = episodeChoiceReducer(choice, { type: 'seasonChosen', id: 0 });
  expect(shown()).toEqual(['0.1']);
});
