import { describe, expect, test } from 'vitest';
import { onBoardingReducer } from '../reducers/onboarding';
import {
  applyFilter,
  getParamsForFilteredRecommendations,
  getParamsForFilteredRecommendationsOfMoviesAndShows,
  getUserPreferencesParams,
  getTasteParams,
} from './requestParams';

const services = [{ _id: 'p1' }, { _id: 'p2' }];
const hindi = { _id: 'l1', language: 'Hindi' };

test.each([
  ["a page doesn't count as filtered if the filter is empty", false, {}],
  [
    'a page doesn\'t count as filtered if only a rating range and "My Subscription" are selected',
    false,
    { filterStrimzoRatingFrom: 6, is_subscribed: true },
  ],
  [
    "a page doesn't count as filtered if all choices are empty",
    false,
    { filteredByContentTypes: [], filteredByRuntime: {} },
  ],
  [
    'a page counts as filtered if a runtime is selected',
    true,
    { filteredByRuntime: { id: 1, title: '15 Mins', value: 15 } },
  ],
  ['a page counts as filtered if a pill is selected', true, { filterByShows: true }],
  [
    "a page doesn't count as filtered if only the preferred languages are selected",
    false,
    { filterByLanguages: [hindi], defaultSelectedLanguages: [hindi] },
  ],
  [
    'a page counts as filtered if another language is selected',
    true,
    { filterByLanguages: [hindi], defaultSelectedLanguages: [] },
  ],
])('%s', (_case, isFiltered, filter) => expect(applyFilter(filter)).toBe(isFiltered));

describe('the request for filtered recommendations', () => {
  test.each([
    [15, 1],
    [60, 46],
    [90, 60],
    [180, 120],
    [500, 180],
  ])('turns the runtime value $0 into a range from $1 to $0 minutes', (value, from) => {
    const filter = { filteredByRuntime: { id: 1, title: '', value } };
    expect(getParamsForFilteredRecommendations(filter)).toMatchObject({
      runtime_from: from,
      runtime_to: value,
    });
  });

  test('allows any rating and runtime by default, and sets `is_onboarding`', () => {
    expect(getParamsForFilteredRecommendations({})).toMatchObject({
      strimzo_rating_to: 10,
      runtime_from: '',
      is_onboarding: true,
    });
  });

  test('combines "Free" with only one other pill, and prefers "My Providers" to "Movies"', () => {
    const pills = { filterByFreeProviders: true, filterByMovies: true, filterByMyProviders: true };
    expect(getParamsForFilteredRecommendations(pills)).toMatchObject({
      price: 'free',
      content_type: 'provider',
    });
  });
});

test('sends liked films and series separately, by `id` if they have one', () => {
  const likedMoviesOrShows = [
    { id: '1', _id: 'x', content_type: 'movie' },
    { _id: '2', content_type: 'movie' },
    { _id: '3', content_type: 'show' },
    { _id: '4', content_type: 'short_film' },
  ];
  const preferences = onBoardingReducer(undefined, { type: '' });
  const onboardingMovies = { ...preferences.onboardingMovies, likedMoviesOrShows };
  expect(getTasteParams({ ...preferences, onboardingMovies })).toMatchObject({
    movie_liked_ids: '1,2',
    show_liked_ids: '3',
  });
});

test('requests the chosen services instead of the one whose page is open', () => {
  const getParams = getParamsForFilteredRecommendationsOfMoviesAndShows;
  expect(getParams({ providers: 'Lumen' })).toMatchObject({ provider: 'Lumen', language: null, genre: null });
  expect(getParams({ providers: 'Lumen', defaultSelectedProviders: services }).provider).toBe('p1,p2');
});

test('sends preferences as lists of `_id` values', () => {
  const choices = {
    selectedLanguages: [hindi],
    selectedProviders: services,
    selectedCasts: [],
    selectedGenres: [],
    selectedCrews: [],
    likedMoviesOrShows: [{ _id: '1', id: 'x', content_type: 'movie' }],
    dislikedMoviesOrShows: [],
  };
  expect(getUserPreferencesParams(choices)).toEqual({
    genre_pref: '',
    provider_pref: 'p1,p2',
    language_pref: 'l1',
    cast_pref: '',
    crew_pref: '',
    movie: { movie_likes: '1', movie_dislikes: '' },
    show: { show_likes: '', show_dislikes: '' },
  });
});
