import { describe, expect, test } from 'vitest';
import { ACTION_TYPES } from '@/store/actionTypes';
import { rootReducers } from '@/store/rootReducers';
import type { PreferencesState } from '@/store/types';
import { actions } from './actions';
import { initialStoreState } from './initialStoreState';
import { storeReducer } from './storeReducer';

type Event = [type: string, payload?: unknown];

/** What each store makes of the same events. */
const afterEvents = {
  'context store': (...events: Event[]): PreferencesState =>
    events.reduce((state, [type, payload]) => storeReducer(state, { type, payload }), initialStoreState),
  'global store': (...events: Event[]): PreferencesState =>
    events.reduce(
      (state, [type, payload]) => rootReducers(state, { type, payload } as never),
      rootReducers(undefined, { type: '' }),
    ).onBoardingReducer,
};

test('ignores unknown events in both stores', () => {
  const globalState = rootReducers(undefined, { type: '' });
  for (const type of ['NOBODY_KNOWS', 'toString', actions.INITIATE_REVIEWS_LISTICLES_NEWS_FOR_HOME]) {
    expect(storeReducer(initialStoreState, { type })).toBe(initialStoreState);
    expect(rootReducers(globalState, { type })).toBe(globalState);
  }
});

test('gives shared events the same type in both tables, and no two events the same type', () => {
  const all = { ...ACTION_TYPES, ...actions };
  expect(all).toMatchObject(ACTION_TYPES);
  expect(new Set(Object.values(all)).size).toBe(Object.keys(all).length);
  expect(actions.FETCH_MORE_RECOMMENDATIONS_FAILURE).toBe(' FETCH_MORE_RECOMMENDATIONS_FAILURE');
});

test.each(['FILTER_BY_RATINGS', 'FILTER_CONTENT_TYPE', 'FILTER_RELEASE_YEARS'])(
  'handles the ticks of %s only in the global store',
  (type) => {
    const tap: Event = [type, { pageName: 'ForYou', item: { id: 1 }, ottRatingRangeFrom: 6 }];
    const changes = Object.values(afterEvents).map(
      (after) => JSON.stringify(after(tap)) !== JSON.stringify(after()),
    );
    expect(changes).toEqual([false, true]);
  },
);

describe.each(Object.entries(afterEvents))('in the %s', (_store, after) => {
  test('removes rated titles from the swipe deck, and keeps the rest when the next page fails', () => {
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
    ['SELECT_ALL_LANGUAGES', 'UNSELECT_ALL_LANGUAGES'],
    ['SELECT_ALL_PROVIDERS', 'UNSELECT_ALL_PROVIDERS'],
  ])('%s and %s keep all choices', (first, second) => {
    const chosen = [{ _id: '1' }];
    const calendar = { pageName: 'New' };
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
      [first, calendar],
      [second, calendar],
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

  test.each([
    ['onboardGenres.selectedGenres', 'SELECT_ONBOARD_GENRES', 'SELECT_ALL_GENRES', 'UNSELECT_ALL_GENRES'],
    ['onboardCasts.selectedCasts', 'SELECT_ONBOARD_CAST', 'SELECT_ALL_CASTS', 'UNSELECT_ALL_CASTS'],
    ['onboardCrews.selectedCrews', 'SELECT_ONBOARD_CREW', 'SELECT_ALL_CREWS', 'UNSELECT_ALL_CREWS'],
  ])('%s takes one option, all of them or none', (place, one, all, none) => {
    const chosen: Event = [one, { _id: '1', name: 'a' }];
    expect(after(chosen)).toHaveProperty(place, [chosen[1]]);
    for (const next of [chosen, [none], [all]] as Event[])
      expect(after(chosen, next)).toHaveProperty(place, []);
  });

  test('accepts film-makers in two formats', () => {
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
