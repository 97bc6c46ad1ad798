import { expect, test } from 'vitest';
import {
  episodeFilterReducer,
  createEpisodeFilter,
  applyEpisodeFilter,
  getSeasonOptions,
  getYearOptions,
  NOT_SELECTED,
} from './episodeFilter';

const createEpisode = (season_number: number, episode_number: number, air_date?: string) => ({
  season_number,
  episode_number,
  air_date,
});
const EPISODES = [
  createEpisode(2, 1, '2022-12-30'),
  createEpisode(2, 2, '2023-01-06'),
  createEpisode(1, 3, '2023-05-01'),
  createEpisode(1, 1, '2023-04-10'),
  createEpisode(0, 1),
];
const seasons = getSeasonOptions(EPISODES);
const years = getYearOptions(EPISODES);

test('lists each season and year once', () => {
  expect(seasons.map(({ value }) => value)).toEqual(['Season 2', 'Season 1', 'Season 0']);
  expect(years.map(({ value }) => value)).toEqual([2022, 2023]);
});

test('starts with season 1, or else with the first season listed', () => {
  expect(createEpisodeFilter(seasons).seasonId).toBe(1);
  expect(createEpisodeFilter(seasons.slice(0, 1)).seasonId).toBe(2);
  expect(createEpisodeFilter([]).seasonId).toBe(NOT_SELECTED);
});

test('offers a separate option for episodes without a season', () => {
  const episodeWithoutSeason = { air_date: '2024-01-01' };
  const allEpisodes = [...EPISODES, episodeWithoutSeason];
  const [lastOption] = getSeasonOptions(allEpisodes).slice(-1);
  expect(lastOption.value).toBe('Other Episodes');
  const filter = episodeFilterReducer(createEpisodeFilter(seasons), {
    type: 'seasonChosen',
    id: lastOption.id,
  });
  expect(applyEpisodeFilter(allEpisodes, years, filter)).toEqual([episodeWithoutSeason]);
});

const getVisibleNumbers = (filter: ReturnType<typeof createEpisodeFilter>) =>
  applyEpisodeFilter(EPISODES, years, filter).map(
    ({ season_number, episode_number }) => `${season_number}.${episode_number}`,
  );

test('reverses the order when the user taps the sort button', () => {
  const filter = createEpisodeFilter(seasons);
  expect(getVisibleNumbers(filter)).toEqual(['1.1', '1.3']);
  expect(getVisibleNumbers(episodeFilterReducer(filter, { type: 'sortPressed' }))).toEqual(['1.3', '1.1']);
});

test('deselects the season when the user chooses a year, and vice versa', () => {
  const sorted = episodeFilterReducer(createEpisodeFilter(seasons), { type: 'sortPressed' });
  const yearFilter = episodeFilterReducer(sorted, { type: 'yearChosen', id: 1 });
  expect(yearFilter.seasonId).toBe(NOT_SELECTED);
  expect(getVisibleNumbers(yearFilter)).toEqual(['1.1', '2.2', '1.3']);
  const seasonFilter = episodeFilterReducer(yearFilter, { type: 'seasonChosen', id: 0 });
  expect(getVisibleNumbers(seasonFilter)).toEqual(['0.1']);
});

test('ignores a tap on the "Season" placeholder', () => {
  const filter = episodeFilterReducer(createEpisodeFilter(seasons), { type: 'yearChosen', id: 1 });
  expect(episodeFilterReducer(filter, { type: 'seasonChosen', id: NOT_SELECTED })).toBe(filter);
});
