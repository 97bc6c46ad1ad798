import { describe, expect, test } from 'vitest';
import type { OnboardingRefineState, RefinePage } from '../types';
import { onBoardingReducer } from './onboarding';

type Event = [type: string, payload?: unknown];
const after = (...events: Event[]) =>
  events.reduce(
    (state, [type, payload]) => onBoardingReducer(state, { type, payload }),
    onBoardingReducer(undefined, { type: '' }),
  );

const pagesOf = ({ refine, newRefine }: OnboardingRefineState): Record<string, RefinePage> => ({
  ForYou: refine.forYou,
  Providers: refine.forYouMoviesAndShows,
  SimilarMovies: refine.similarMovies,
  Profile: refine.profileLiked,
  New: newRefine.streamingNow,
});
const pages = Object.keys(pagesOf(after()));

describe.each([
  ['FILTER_STREAMING_SERVICES', 'selectedStreamingServices', { strimzo_id: 's1' }, { strimzo_id: 's2' }],
  ['FILTER_LANGUGAGES', 'selectedLanguages', { strimzo_id: 'l1' }, { strimzo_id: 'l2' }],
  ['FILTER_GENRES', 'selectedGenres', { _id: 'g1' }, { _id: 'g2' }],
  ['FILTER_BY_FREE_OR_PAID', 'selectedPrices', { id: 1 }, { id: 2 }],
  ['FILTER_QUALITY', 'selectedQualitys', { id: 1 }, { id: 2 }],
  ['FILTER_CONTENT_RATINGS', 'selectedCertifications', { id: 1 }, { id: 2 }],
])('%s', (type, field, first, second) => {
  test.each(pages)('ticks and unticks on page %s only', (pageName) => {
    const tap = (item: object): Event => [type, { pageName, item: { ...item } }];
    const state = after(tap(first), tap(second), tap(first), tap(first), tap(second));
    for (const [name, page] of Object.entries(pagesOf(state)))
      expect(page[field as keyof RefinePage], name).toEqual(name === pageName ? [first] : []);
  });
});

test('allows one run time, which a second tap clears on some pages only', () => {
  const tap = (pageName: string, id: number): Event => ['FILTER_RUNTIME_MINUTES', { pageName, item: { id } }];
  const chosen = (pageName: string, ...ids: number[]) =>
    pagesOf(after(...ids.map((id) => tap(pageName, id))))[pageName].selectedRuntime;
  expect(chosen('ForYou', 2, 4)).toEqual({ id: 4 });
  expect(chosen('ForYou', 2, 2)).toEqual({});
  expect(chosen('Profile', 2, 2)).toEqual({ id: 2 });
});

test('selects all and clears on one page only', () => {
  const services = [{ strimzo_id: 's1' }];
  const pane = { pageName: 'ForYou', selectedRefineType: 'Streaming Services' };
  const selectAll: Event = ['SELECT_ALL_CHOSEN_VALUES', { ...pane, listOfProviders: services }];
  const ticked = (...events: Event[]) =>
    Object.entries(pagesOf(after(...events)))
      .filter(([, page]) => page.selectedStreamingServices?.length)
      .map(([name]) => name);
  expect(ticked(selectAll)).toEqual(['ForYou']);
  expect(ticked(selectAll, ['CLEAR_ALL_CHOSEN_VALUES', pane])).toEqual([]);
});

test('ticks the languages of the account on the Refine pages', () => {
  const { forYou } = after(
    ['UPDATE_SELECTED_LANGUAGES', [{ language: 'Kannada' }]],
    ['SYNC_USER_PREFERENCES', { language_pref: [{ language: 'Tamil' }] }],
  ).refine;
  expect(forYou.selectedLanguages).toEqual([{ language: 'Tamil' }]);
});

test('resets all filters for the next user, but keeps the languages of the phone', () => {
  const languages: Event = ['UPDATE_SELECTED_LANGUAGES', [{ language: 'Hindi' }]];
  const genre = { _id: 'g1' };
  const state = after(
    languages,
    ['SET_GENRES_ONBOARDING_TYPE', 'postonboarding'],
    ['SET_GENRES_FROM_RECOMMENDATION', ['g1']],
    ...pages.map((pageName): Event => ['APPLY_REFINE_FILTER', { pageName, filterByGenres: [genre] }]),
    ['FILTER_LANGUGAGES', { pageName: 'New', item: { strimzo_id: 'l1' } }],
    ['APPLY_FILTER_FOR_STREAMING_NOW'],
    ['CLEAR_USER_TITLES'],
  );
  expect(state).toEqual(after(languages));
});

test("keeps the user's services if only the New tab is cleared", () => {
  const chosen: Event = ['UPDATE_SELECTED_PROVIDERS', [{ _id: 's1' }]];
  const left = (payload?: object) =>
    after(chosen, ['UNSELECT_ALL_PROVIDERS', payload]).ottProviders.selectedProviders.length;
  expect([left({ pageName: 'New' }), left()]).toEqual([1, 0]);
});

describe('applying a filter', () => {
  const hindi = { strimzo_id: 'hi', language: 'Hindi' };
  const tamil = { strimzo_id: 'ta', language: 'Tamil' };
  const prefers: Event = ['UPDATE_SELECTED_LANGUAGES', [hindi, tamil]];
  const apply = (payload: object) => after(prefers, ['APPLY_REFINE_FILTER', payload]).refine;

  test.each([
    ['the preferred languages', [hindi, tamil], false, []],
    ['the same in another order', [tamil, hindi], true, [tamil, hindi]],
  ])('with %s', (_what, filterByLanguages, isFiltered, filteredLanguages) => {
    const { forYou } = apply({ pageName: 'ForYou', filterByLanguages });
    expect(forYou).toMatchObject({
      applyFilter: isFiltered,
      applySort: isFiltered,
      filter: { filteredLanguages },
      selectedLanguages: filterByLanguages,
    });
  });

  test('with "My Providers" ticks the services without filtering by them', () => {
    const services = [{ strimzo_id: 's1' }];
    const { forYouMoviesAndShows: page } = apply({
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

  test('on the New tab leaves its ticks alone', () => {
    const state = after(['APPLY_REFINE_FILTER', { pageName: 'New', filterByGenres: [{ _id: 'g1' }] }]);
    expect(state.refine.streamingNow.applyFilter).toBe(true);
    expect(state.newRefine).toBe(after().newRefine);
  });
});

test('selects films and series when the New tab fails to load', () => {
  const { newRefine } = after(['FETCH_RECOMMENDATIONS_FAILURE_FOR_STREAMING_NOW']);
  expect(newRefine.streamingNow.allSelected).toBe(true);
});
