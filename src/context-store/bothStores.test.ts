import { describe, expect, test } from 'vitest';
import { ACTION_TYPES } from '@/store/actionTypes';
import { rootReducers } from '@/store/rootReducers';
import type { OnboardingRefineState, RefinePage } from '@/store/types';
import { actions } from './actions';
import { initialStoreState } from './initialStoreState';
import { storeReducer } from './storeReducer';

type Event = [type: string, payload?: unknown];

/** What both stores make of the same events. */
const afterEvents = {
  'context store': (...events: Event[]): OnboardingRefineState =>
    events.reduce((state, [type, payload]) => storeReducer(state, { type, payload }), initialStoreState),
  'global store': (...events: Event[]): OnboardingRefineState =>
    events.reduce(
      (state, [type, payload]) => rootReducers(state, { type, payload } as never),
      rootReducers(undefined, { type: '' }),
    ).onBoardingReducer,
};

test('an event that nobody knows leaves both states as they are', () => {
  const globalState = rootReducers(undefined, { type: '' });
  for (const type of ['NOBODY_KNOWS', 'toString', actions.INITIATE_REVIEWS_LISTICLES_NEWS_FOR_HOME]) {
    expect(storeReducer(initialStoreState, { type })).toBe(initialStoreState);
    expect(rootReducers(globalState, { type })).toBe(globalState);
  }
});

test('the tables of events agree where they meet, and no two events share a text', () => {
  const all = { ...ACTION_TYPES, ...actions };
  expect(all).toMatchObject(ACTION_TYPES);
  expect(new Set(Object.values(all)).size).toBe(Object.keys(all).length);
  expect(actions.FETCH_MORE_RECOMMENDATIONS_FAILURE).toBe(' FETCH_MORE_RECOMMENDATIONS_FAILURE');
});

describe.each(Object.entries(afterEvents))('in the %s', (_store, after) => {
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
    test.each(pages)('ticks and unticks on page %s, and on no other', (pageName) => {
      const tap = (item: object): Event => [type, { pageName, item: { ...item } }];
      const state = after(tap(first), tap(second), tap(first), tap(first), tap(second));
      for (const [name, page] of Object.entries(pagesOf(state)))
        expect(page[field as keyof RefinePage], name).toEqual(name === pageName ? [first] : []);
    });
  });

  test('a run time is one choice; where a second tap clears it depends on the page', () => {
    const tap = (pageName: string, id: number): Event => [
      'FILTER_RUNTIME_MINUTES',
      { pageName, item: { id } },
    ];
    const chosen = (pageName: string, ...ids: number[]) =>
      pagesOf(after(...ids.map((id) => tap(pageName, id))))[pageName].selectedRuntime;
    expect(chosen('ForYou', 2, 4)).toEqual({ id: 4 });
    expect(chosen('ForYou', 2, 2)).toEqual({});
    expect(chosen('Profile', 2, 2)).toEqual({ id: 2 });
  });

  test('"select all" and "clear" are about one page', () => {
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

  test('the Refine pages begin with the languages of the account', () => {
    const { forYou } = after(
      ['UPDATE_SELECTED_LANGUAGES', [{ language: 'Kannada' }]],
      ['SYNC_USER_PREFERENCES', { language_pref: [{ language: 'Tamil' }] }],
    ).refine;
    expect(forYou.selectedLanguages).toEqual([{ language: 'Tamil' }]);
  });

  test('clearing the New tab leaves a person their services; skipping the service picker does not', () => {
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

    test('with "My Providers" the services are ticked but not filtered by', () => {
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

    test('on the New tab it goes beside its ticks', () => {
      const state = after(['APPLY_REFINE_FILTER', { pageName: 'New', filterByGenres: [{ _id: 'g1' }] }]);
      expect(state.refine.streamingNow.applyFilter).toBe(true);
      expect(state.newRefine).toBe(after().newRefine);
    });
  });

  test('the swipe deck loses a rated title, and keeps its titles when a further page fails', () => {
    const [first, second] = [
      { id: 'a', movie_id: 42 },
      { id: 'b', movie_id: 43 },
    ];
    const deck = after(
      ['FETCH_ONBOARDING_MOVIES_SUCCESS', { data: [first, second], response: { nextPage: 2 } }],
      ['ONBOARDING_LIKE', { id: 'a', movie_id: '42' }],
      ['ONBOARDING_LIKE', { id: 'a', movie_id: '42' }],
      ['FETCH_MORE_ONBOARDING_MOVIES_FAILURE', []],
    ).onboardingMovies;
    expect(deck.shallowData).toEqual([second]);
    expect(deck.likedMoviesOrShows).toHaveLength(1);
    expect(deck.data).toHaveLength(2);
  });

  test.each([
    ['INITIATE_FETCH_LANGUAGES', 'FETCH_LANGUAGES_FAILURE'],
    ['INITIATE_FETCH_OTT_PROVIDERS', 'FETCH_OTT_PROVIDERS_FAILURE'],
    ['INITIATE_FETCH_GENRES_LIST', 'FETCH_GENRES_FAILURE'],
    ['INITIATE_FETCH_ONBOARDING_CASTS', 'FETCH_ONBOARDING_CASTS_FAILURE'],
    ['INITIATE_FETCH_ONBOARDING_CREW', 'FETCH_ONBOARDING_CREW_FAILURE'],
  ])('%s and a failure after it leave every choice as it is', (begin, failure) => {
    const chosen = [{ _id: '1' }];
    const { languages, ottProviders, onboardGenres, onboardCasts, onboardCrews } = after(
      [
        'SYNC_USER_PREFERENCES',
        {
          language_pref: chosen,
          provider_pref: chosen,
          genre_pref: chosen,
          cast_pref: chosen,
          crew_pref: chosen,
        },
      ],
      [begin],
      [failure, []],
    );
    const choices = [
      languages.selectedLanguages,
      ottProviders.selectedProviders,
      onboardGenres.selectedGenres,
      onboardCasts.selectedCasts,
      onboardCrews.selectedCrews,
    ];
    expect(choices).toEqual(choices.map(() => chosen));
  });

  test('film-makers come in two forms', () => {
    const { data } = after([
      'FETCH_ONBOARDING_CREW_SUCCESS',
      {
        data: [
          { crew: { _id: '1', name: 'Asha', headshot: 'a.jpg' } },
          { _id: '2', crew: 'Ravi', crew_url: 'r.jpg' },
          { _id: '3' },
        ],
        response: {},
      },
    ]).onboardCrews;
    expect(data).toEqual([
      { _id: '1', crew: 'Asha', crew_url: 'a.jpg' },
      { _id: '2', crew: 'Ravi', crew_url: 'r.jpg' },
    ]);
  });
});
