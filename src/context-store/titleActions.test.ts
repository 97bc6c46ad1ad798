import { describe, expect, test } from 'vitest';
import type { TitleRecord } from '@/constants/records';
import { rootReducers } from '@/store/rootReducers';
import { initialStoreState } from './initialStoreState';
import { storeReducer } from './storeReducer';
import type { StoreState } from './types';

const TITLE_ACTIONS = [
  'ADD_TO_WATCHLIST',
  'REMOVE_FROM_WATCHLIST',
  'LIKE_MOVIE',
  'REMOVE_LIKE',
  'DISLIKE_MOVIE',
  'REMOVE_DISLIKE_MOVIE',
  'HIDE_MOVIE',
  'UNHIDE_MOVIE',
];

const createOtherTitle = (): TitleRecord => ({ _id: 'other', strimzo_id: 'o' });
/** A title with all flags set or all cleared. Each list needs its own copy, because actions mutate the record. */
const createTitle = ({ areFlagsSet } = { areFlagsSet: false }): TitleRecord => ({
  _id: 't',
  strimzo_id: '1',
  liked: areFlagsSet,
  disliked: areFlagsSet,
  hidden: areFlagsSet,
  addedToWatchList: areFlagsSet,
});

function createState({ areFlagsSet } = { areFlagsSet: false }): StoreState {
  const createTitles = () => [createOtherTitle(), createTitle({ areFlagsSet })];
  const initialState = initialStoreState;
  const titleGroup = { ...initialState.actorDetail.movies, data: createTitles() };
  return {
    ...initialState,
    recommendations: { ...initialState.recommendations, data: createTitles(), filteredData: createTitles() },
    recommendationsForShowsAndMovies: {
      ...initialState.recommendationsForShowsAndMovies,
      data: createTitles(),
      filteredData: createTitles(),
    },
    recommendationsForStreamingNow: {
      ...initialState.recommendationsForStreamingNow,
      data: { filteredData: createTitles() },
    },
    watchlist: { ...initialState.watchlist, data: createTitles() },
    userProfile: {
      ...initialState.userProfile,
      likedMoviesOrShows: createTitles(),
      hiddenMoviesOrShows: createTitles(),
    },
    onboardingMovies: { ...initialState.onboardingMovies, data: createTitles() },
    actorDetail: {
      ...initialState.actorDetail,
      movies: titleGroup,
      popular_for: { ...titleGroup, data: createTitles() },
    },
    movieOrShowDetail: {
      ...initialState.movieOrShowDetail,
      data: createTitle({ areFlagsSet }),
      similarMovies: { ...titleGroup, data: createTitles() },
    },
    newsDetails: { ...initialState.newsDetails, moviesAndShows: createTitles() },
    home: {
      ...initialState.home,
      widgets: { loading: false, data: [], sections: { widget7: { data: createTitles() } } },
    },
  };
}

const LISTS: Record<string, (state: StoreState) => unknown> = {
  'in For You': (state) => state.recommendations.data,
  'in the filtered For You list': (state) => state.recommendations.filteredData,
  "among a service's titles": (state) => state.recommendationsForShowsAndMovies.data,
  "among a service's filtered titles": (state) => state.recommendationsForShowsAndMovies.filteredData,
  'in the calendar': (state) =>
    (state.recommendationsForStreamingNow.data as { filteredData: unknown }).filteredData,
  'on the watchlist': (state) => state.watchlist.data,
  'among the liked titles': (state) => state.userProfile.likedMoviesOrShows,
  'among the hidden titles': (state) => state.userProfile.hiddenMoviesOrShows,
  'in the swipe deck': (state) => state.onboardingMovies.data,
  "among a person's titles": (state) => state.actorDetail.movies.data,
  "among a person's most popular titles": (state) => state.actorDetail.popular_for.data,
  "on the title's own page": (state) => [state.movieOrShowDetail.data],
  'among the similar titles': (state) => state.movieOrShowDetail.similarMovies.data,
  'in an article': (state) => state.newsDetails.moviesAndShows,
  'on Home': (state) => state.home.widgets.sections.widget7.data,
};

const FLAGS = ['liked', 'disliked', 'hidden', 'addedToWatchList'] as const;

/** Returns what an action does to its title in a list, such as "clears disliked and sets liked". */
function describeChange(list: string, type: string): string {
  const changes = new Set<string>();
  // Run the action with all flags set and with all cleared, because it can set some and clear others.
  for (const areFlagsSet of [true, false]) {
    const state = storeReducer(createState({ areFlagsSet }), { type, payload: createTitle({ areFlagsSet }) });
    const record = (LISTS[list](state) as TitleRecord[]).find(({ _id }) => _id === 't');
    if (!record) return 'removes the title';
    for (const flag of FLAGS)
      if (record[flag] !== areFlagsSet) changes.add(`${record[flag] ? 'sets' : 'clears'} ${flag}`);
  }
  return [...changes].sort().join(' and ') || 'changes nothing';
}

const watchlistChanges = {
  ADD_TO_WATCHLIST: 'sets addedToWatchList',
  REMOVE_FROM_WATCHLIST: 'clears addedToWatchList',
};
const ratingChanges = {
  LIKE_MOVIE: 'clears disliked and sets liked',
  REMOVE_LIKE: 'clears liked',
  DISLIKE_MOVIE: 'clears liked and sets disliked',
  REMOVE_DISLIKE_MOVIE: 'clears disliked',
};
const hidingChanges = { HIDE_MOVIE: 'sets hidden', UNHIDE_MOVIE: 'clears hidden' };
const allChanges = { ...watchlistChanges, ...ratingChanges, ...hidingChanges };

// Actions that aren't listed change nothing.
describe.each<[list: string, changes: Record<string, string>]>([
  ['in For You', allChanges],
  ['in the filtered For You list', allChanges],
  ["among a service's titles", allChanges],
  ["among a service's filtered titles", allChanges],
  ['in the calendar', { ...watchlistChanges, ...hidingChanges }],
  [
    'on the watchlist',
    {
      REMOVE_FROM_WATCHLIST: 'removes the title',
      LIKE_MOVIE: 'sets liked',
      REMOVE_LIKE: 'clears liked',
      DISLIKE_MOVIE: 'removes the title',
      REMOVE_DISLIKE_MOVIE: 'clears disliked',
      ...hidingChanges,
    },
  ],
  [
    'among the liked titles',
    {
      ...watchlistChanges,
      LIKE_MOVIE: 'sets liked',
      REMOVE_LIKE: 'removes the title',
      DISLIKE_MOVIE: 'removes the title',
      ...hidingChanges,
    },
  ],
  ['among the hidden titles', { UNHIDE_MOVIE: 'removes the title' }],
  [
    'in the swipe deck',
    { LIKE_MOVIE: 'sets liked', DISLIKE_MOVIE: 'sets disliked', REMOVE_DISLIKE_MOVIE: 'clears disliked' },
  ],
  ["among a person's titles", { ...allChanges, DISLIKE_MOVIE: 'sets disliked' }],
  ["among a person's most popular titles", { ...allChanges, DISLIKE_MOVIE: 'sets disliked' }],
  ["on the title's own page", { ...watchlistChanges, ...ratingChanges }],
  ['among the similar titles', { ...watchlistChanges, ...hidingChanges }],
  ['in an article', watchlistChanges],
  ['on Home', { ...watchlistChanges, ...hidingChanges }],
])('%s', (list, changes) => {
  test.each(TITLE_ACTIONS.map((type) => [type, changes[type] ?? 'changes nothing']))(
    '%s %s',
    (type, change) => expect(describeChange(list, type)).toBe(change),
  );
});

describe.each([
  ['ADD_TO_WATCHLIST', (state: StoreState) => state.watchlist.data],
  ['LIKE_MOVIE', (state: StoreState) => state.userProfile.likedMoviesOrShows],
  ['HIDE_MOVIE', (state: StoreState) => state.userProfile.hiddenMoviesOrShows],
])('%s', (type, getList) => {
  test('adds a title only once', () => {
    const payload = createTitle();
    const once = storeReducer(initialStoreState, { type, payload });
    const twice = storeReducer(once, { type, payload: createTitle() });
    expect(getList(twice)).toEqual([payload]);
    expect(getList(twice)[0]).toBe(payload);
  });

  test('changes nothing without a title', () => {
    expect(storeReducer(initialStoreState, { type })).toBe(initialStoreState);
  });
});

test("doesn't copy lists that don't contain the title", () => {
  const before = createState();
  const after = storeReducer(before, { type: 'LIKE_MOVIE', payload: { _id: 'new' } });
  expect(after.recommendations).toBe(before.recommendations);
  expect(after.home).toBe(before.home);
});

test('in For You, a matching strimzo_id is enough for a dislike, but not for a like', () => {
  const payload = { _id: 'another', strimzo_id: '1' };
  const [liked, disliked] = ['LIKE_MOVIE', 'DISLIKE_MOVIE'].map(
    (type) => storeReducer(createState(), { type, payload }).recommendations.data[1],
  );
  expect([liked.liked, disliked.disliked]).toEqual([false, true]);
});

test('updates the watchlist flag of every copy of a title, on Home and on other pages', () => {
  const createCopies = () => [createTitle(), { ...createTitle(), _id: 'another' }];
  const before = createState();
  const { home } = before;
  const state = {
    ...before,
    home: { ...home, widgets: { ...home.widgets, sections: { widget7: { data: createCopies() } } } },
    pageTitles: { grid: { data: createCopies() } },
  };
  const getWatchlistFlags = (type: string) => {
    const after = storeReducer(state, { type, payload: { _id: 'third', strimzo_id: '1' } });
    return [after.home.widgets.sections.widget7, after.pageTitles.grid].map(({ data }) =>
      (data as TitleRecord[]).map(({ addedToWatchList }) => addedToWatchList),
    );
  };
  const getExpectedFlags = (isOnWatchlist: boolean) => [
    [isOnWatchlist, isOnWatchlist],
    [isOnWatchlist, isOnWatchlist],
  ];
  expect(getWatchlistFlags('ADD_TO_WATCHLIST')).toEqual(getExpectedFlags(true));
  expect(getWatchlistFlags('REMOVE_FROM_WATCHLIST')).toEqual(getExpectedFlags(false));
});

test('unhides a title in For You only if its strimzo_id matches', () => {
  const unhide = (payload: TitleRecord) =>
    storeReducer(createState({ areFlagsSet: true }), { type: 'UNHIDE_MOVIE', payload }).recommendations
      .data[1].hidden;
  expect([unhide({ _id: 't' }), unhide({ _id: 'another', strimzo_id: '1' })]).toEqual([true, false]);
});

test('updates the liked and hidden titles in the global store', () => {
  const getUserData = (...types: string[]) =>
    types.reduce(
      (state, type) => rootReducers(state, { type, payload: createTitle() } as never),
      rootReducers(undefined, { type: '' }),
    ).userDataReducer.userData;
  expect(getUserData('LIKE_MOVIE', 'HIDE_MOVIE')).toMatchObject({
    likedMoviesOrShows: [{ _id: 't', liked: true, hidden: true }],
    hiddenMoviesOrShows: [{ _id: 't' }],
  });
  expect(getUserData('LIKE_MOVIE', 'HIDE_MOVIE', 'UNHIDE_MOVIE')).toMatchObject({
    likedMoviesOrShows: [{ _id: 't', hidden: false }],
    hiddenMoviesOrShows: [],
  });
  expect(getUserData('LIKE_MOVIE', 'DISLIKE_MOVIE').likedMoviesOrShows).toEqual([]);
});
