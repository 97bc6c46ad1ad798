import { describe, expect, test } from 'vitest';
import { ACTION_TYPES } from '@/store/actionTypes';
import { rootReducers } from '@/store/rootReducers';
import type { PreferencesState } from '@/store/types';
import { actions } from './actions';
import { initialStoreState } from './initialStoreState';
import { storeReducer } from './storeReducer';

type TestAction = [type: string, payload?: unknown];

/** Each getter runs actions in one of the stores, and returns its preferences. */
const PREFERENCE_GETTERS = {
  'context store': (...testActions: TestAction[]): PreferencesState =>
    testActions.reduce((state, [type, payload]) => storeReducer(state, { type, payload }), initialStoreState),
  'global store': (...testActions: TestAction[]): PreferencesState =>
    testActions.reduce(
      (state, [type, payload]) => rootReducers(state, { type, payload } as never),
      rootReducers(undefined, { type: '' }),
    ).onBoardingReducer,
};

test('ignores unknown and reserved actions in both stores', () => {
  const globalState = rootReducers(undefined, { type: '' });
  for (const type of ['UNKNOWN_ACTION', 'toString', actions.INITIATE_REVIEWS_LISTICLES_NEWS_FOR_HOME]) {
    expect(storeReducer(initialStoreState, { type })).toBe(initialStoreState);
    expect(rootReducers(globalState, { type })).toBe(globalState);
  }
});

test('gives each action a unique type that is the same in both stores', () => {
  const allTypes = { ...ACTION_TYPES, ...actions };
  expect(allTypes).toMatchObject(ACTION_TYPES);
  expect(new Set(Object.values(allTypes)).size).toBe(Object.keys(allTypes).length);
  // A few types differ from their names, here by a space.
  expect(actions.FETCH_MORE_RECOMMENDATIONS_FAILURE).toBe(' FETCH_MORE_RECOMMENDATIONS_FAILURE');
});

test.each(['FILTER_BY_RATINGS', 'FILTER_CONTENT_TYPE', 'FILTER_RELEASE_YEARS'])(
  'handles %s only in the global store',
  (type) => {
    const action: TestAction = [type, { pageName: 'ForYou', item: { id: 1 }, ottRatingRangeFrom: 6 }];
    const haveChanged = Object.values(PREFERENCE_GETTERS).map(
      (getPreferencesAfter) =>
        JSON.stringify(getPreferencesAfter(action)) !== JSON.stringify(getPreferencesAfter()),
    );
    expect(haveChanged).toEqual([false, true]);
  },
);

describe.each(Object.entries(PREFERENCE_GETTERS))('in the %s', (_case, getPreferencesAfter) => {
  test('moves a title from the swipe deck to the likes only once', () => {
    const [first, second] = [
      { id: 'a', movie_id: 42 },
      { id: 'b', movie_id: 43 },
    ];
    const deck = getPreferencesAfter(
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
    ['the languages fail to load', 'INITIATE_FETCH_LANGUAGES', 'FETCH_LANGUAGES_FAILURE'],
    ['the services fail to load', 'INITIATE_FETCH_OTT_PROVIDERS', 'FETCH_OTT_PROVIDERS_FAILURE'],
    ['the genres fail to load', 'INITIATE_FETCH_GENRES_LIST', 'FETCH_GENRES_FAILURE'],
    ['the actors fail to load', 'INITIATE_FETCH_ONBOARDING_CASTS', 'FETCH_ONBOARDING_CASTS_FAILURE'],
    ['the filmmakers fail to load', 'INITIATE_FETCH_ONBOARDING_CREW', 'FETCH_ONBOARDING_CREW_FAILURE'],
    ['the calendar is filtered by language', 'SELECT_ALL_LANGUAGES', 'UNSELECT_ALL_LANGUAGES'],
    ['the calendar is filtered by service', 'SELECT_ALL_PROVIDERS', 'UNSELECT_ALL_PROVIDERS'],
  ])("keeps the user's preferences when %s", (_case, firstType, secondType) => {
    const selected = [{ _id: '1' }];
    const payload = { pageName: 'New' };
    const { languages, ottProviders, onboardGenres, onboardCasts, onboardCrews } = getPreferencesAfter(
      [
        'SYNC_USER_PREFERENCES',
        {
          language_pref: selected,
          provider_pref: selected,
          genre_pref: selected,
          cast_pref: selected,
          crew_pref: selected,
        },
      ],
      [firstType, payload],
      [secondType, payload],
    );
    const choices = [
      languages.selectedLanguages,
      ottProviders.selectedProviders,
      onboardGenres.selectedGenres,
      onboardCasts.selectedCasts,
      onboardCrews.selectedCrews,
    ];
    expect(choices).toEqual(choices.map(() => selected));
  });

  test.each([
    [
      'genres',
      'onboardGenres.selectedGenres',
      'SELECT_ONBOARD_GENRES',
      'SELECT_ALL_GENRES',
      'UNSELECT_ALL_GENRES',
    ],
    ['actors', 'onboardCasts.selectedCasts', 'SELECT_ONBOARD_CAST', 'SELECT_ALL_CASTS', 'UNSELECT_ALL_CASTS'],
    [
      'filmmakers',
      'onboardCrews.selectedCrews',
      'SELECT_ONBOARD_CREW',
      'SELECT_ALL_CREWS',
      'UNSELECT_ALL_CREWS',
    ],
  ])('selects and deselects %s', (_case, path, toggle, selectAll, selectNone) => {
    const toggleAction: TestAction = [toggle, { _id: '1', name: 'a' }];
    expect(getPreferencesAfter(toggleAction)).toHaveProperty(path, [toggleAction[1]]);
    // No options have loaded, so selecting all of them leaves none selected, too.
    for (const next of [toggleAction, [selectNone], [selectAll]] as TestAction[])
      expect(getPreferencesAfter(toggleAction, next)).toHaveProperty(path, []);
  });

  test('accepts filmmakers in both formats, but drops those without a name', () => {
    const { data } = getPreferencesAfter([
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
