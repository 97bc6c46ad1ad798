import { describe, expect, test } from 'vitest';
import type { OnboardingRefineState, RefinePage } from '../types';
import { onBoardingReducer } from './onboarding';

type TestAction = [type: string, payload?: unknown];
const getStateAfter = (...actions: TestAction[]) =>
  actions.reduce(
    (state, [type, payload]) => onBoardingReducer(state, { type, payload }),
    onBoardingReducer(undefined, { type: '' }),
  );

const getPages = ({ refine, newRefine }: OnboardingRefineState): Record<string, RefinePage> => ({
  ForYou: refine.forYou,
  Providers: refine.forYouMoviesAndShows,
  SimilarMovies: refine.similarMovies,
  Profile: refine.profileLiked,
  New: newRefine.streamingNow,
});
const pageNames = Object.keys(getPages(getStateAfter()));

describe.each([
  ['FILTER_STREAMING_SERVICES', 'selectedStreamingServices', { strimzo_id: 's1' }, { strimzo_id: 's2' }],
  ['FILTER_LANGUGAGES', 'selectedLanguages', { strimzo_id: 'l1' }, { strimzo_id: 'l2' }],
  ['FILTER_GENRES', 'selectedGenres', { _id: 'g1' }, { _id: 'g2' }],
  ['FILTER_BY_FREE_OR_PAID', 'selectedPrices', { id: 1 }, { id: 2 }],
  ['FILTER_QUALITY', 'selectedQualitys', { id: 1 }, { id: 2 }],
  ['FILTER_CONTENT_RATINGS', 'selectedCertifications', { id: 1 }, { id: 2 }],
])('%s', (type, field, first, second) => {
  test.each(pageNames)('selects and deselects options only on the "%s" page', (pageName) => {
    const toggle = (item: object): TestAction => [type, { pageName, item: { ...item } }];
    const state = getStateAfter(toggle(first), toggle(second), toggle(first), toggle(first), toggle(second));
    for (const [name, page] of Object.entries(getPages(state)))
      expect(page[field as keyof RefinePage], name).toEqual(name === pageName ? [first] : []);
  });
});

test('clears the runtime when the user taps it again on For You, but not on the profile', () => {
  const toggle = (pageName: string, id: number): TestAction => [
    'FILTER_RUNTIME_MINUTES',
    { pageName, item: { id } },
  ];
  const getRuntimeAfterTaps = (pageName: string, ...ids: number[]) =>
    getPages(getStateAfter(...ids.map((id) => toggle(pageName, id))))[pageName].selectedRuntime;
  expect(getRuntimeAfterTaps('ForYou', 2, 4)).toEqual({ id: 4 });
  expect(getRuntimeAfterTaps('ForYou', 2, 2)).toEqual({});
  expect(getRuntimeAfterTaps('Profile', 2, 2)).toEqual({ id: 2 });
});

test('selects and clears all services only on the current page', () => {
  const services = [{ strimzo_id: 's1' }];
  const pane = { pageName: 'ForYou', selectedRefineType: 'Streaming Services' };
  const selectAll: TestAction = ['SELECT_ALL_CHOSEN_VALUES', { ...pane, listOfProviders: services }];
  const getPagesWithServices = (...actions: TestAction[]) =>
    Object.entries(getPages(getStateAfter(...actions)))
      .filter(([, page]) => page.selectedStreamingServices?.length)
      .map(([name]) => name);
  expect(getPagesWithServices(selectAll)).toEqual(['ForYou']);
  expect(getPagesWithServices(selectAll, ['CLEAR_ALL_CHOSEN_VALUES', pane])).toEqual([]);
});

test("preselects the account's languages on the Refine screen of For You", () => {
  const { forYou } = getStateAfter(
    ['UPDATE_SELECTED_LANGUAGES', [{ language: 'Kannada' }]],
    ['SYNC_USER_PREFERENCES', { language_pref: [{ language: 'Tamil' }] }],
  ).refine;
  expect(forYou.selectedLanguages).toEqual([{ language: 'Tamil' }]);
});

test('resets filters and recommendations for the next user, but keeps the preferred languages', () => {
  const languagesAction: TestAction = ['UPDATE_SELECTED_LANGUAGES', [{ language: 'Hindi' }]];
  const genre = { _id: 'g1' };
  const state = getStateAfter(
    languagesAction,
    ['SET_GENRES_ONBOARDING_TYPE', 'postonboarding'],
    ['SET_GENRES_FROM_RECOMMENDATION', ['g1']],
    ...pageNames.map((pageName): TestAction => [
      'APPLY_REFINE_FILTER',
      { pageName, filterByGenres: [genre] },
    ]),
    ['FILTER_LANGUGAGES', { pageName: 'New', item: { strimzo_id: 'l1' } }],
    ['APPLY_FILTER_FOR_STREAMING_NOW'],
    ['CLEAR_USER_TITLES'],
  );
  expect(state).toEqual(getStateAfter(languagesAction));
});

test('deselecting all services also clears the preferred ones, except on the calendar', () => {
  const chooseService: TestAction = ['UPDATE_SELECTED_PROVIDERS', [{ _id: 's1' }]];
  const countRemainingServices = (payload?: object) =>
    getStateAfter(chooseService, ['UNSELECT_ALL_PROVIDERS', payload]).ottProviders.selectedProviders.length;
  expect([countRemainingServices({ pageName: 'New' }), countRemainingServices()]).toEqual([1, 0]);
});

describe('applying a filter', () => {
  const hindi = { strimzo_id: 'hi', language: 'Hindi' };
  const tamil = { strimzo_id: 'ta', language: 'Tamil' };
  const languagesAction: TestAction = ['UPDATE_SELECTED_LANGUAGES', [hindi, tamil]];
  const getRefineAfterFilter = (payload: object) =>
    getStateAfter(languagesAction, ['APPLY_REFINE_FILTER', payload]).refine;

  test.each([
    ["doesn't treat the preferred languages as a filter", [hindi, tamil], false, []],
    ['treats the preferred languages in another order as a filter', [tamil, hindi], true, [tamil, hindi]],
  ])('%s', (_case, filterByLanguages, isFiltered, filteredLanguages) => {
    const { forYou } = getRefineAfterFilter({ pageName: 'ForYou', filterByLanguages });
    expect(forYou).toMatchObject({
      applyFilter: isFiltered,
      applySort: isFiltered,
      filter: { filteredLanguages },
      selectedLanguages: filterByLanguages,
    });
  });

  test('selects the services of "My Providers" on the Refine screen, but leaves them out of the filter', () => {
    const services = [{ strimzo_id: 's1' }];
    const { forYouMoviesAndShows: page } = getRefineAfterFilter({
      pageName: 'Providers',
      filterByMyProviders: true,
      filterByStreamingServices: services,
      sortType: 'released',
    });
    expect(page).toMatchObject({
      applyFilter: true,
      sortType: 'released',
      selectedStreamingServices: services,
    });
    expect(page.filter.streamingServices).toEqual([]);
  });

  test("doesn't change the calendar's pills or selected options", () => {
    const state = getStateAfter([
      'APPLY_REFINE_FILTER',
      { pageName: 'New', filterByGenres: [{ _id: 'g1' }] },
    ]);
    expect(state.refine.streamingNow.applyFilter).toBe(true);
    expect(state.newRefine).toBe(getStateAfter().newRefine);
  });
});

test('selects the "All" pill when the calendar fails to load', () => {
  const { newRefine } = getStateAfter(['FETCH_RECOMMENDATIONS_FAILURE_FOR_STREAMING_NOW']);
  expect(newRefine.streamingNow.allSelected).toBe(true);
});
