import { describe, expect, test } from 'vitest';
import type { TitleRecord } from '@/constants/records';
import { rootReducers } from '@/store/rootReducers';
import { initialStoreState } from './initialStoreState';
import { storeReducer } from './storeReducer';
import type { StoreState } from './types';

const REACTIONS = {
  ADD_TO_WATCHLIST: 'save',
  REMOVE_FROM_WATCHLIST: 'unsave',
  LIKE_MOVIE: 'like',
  REMOVE_LIKE: 'unlike',
  DISLIKE_MOVIE: 'dislike',
  REMOVE_DISLIKE_MOVIE: 'undislike',
  HIDE_MOVIE: 'hide',
  UNHIDE_MOVIE: 'unhide',
};

const other = (): TitleRecord => ({ _id: 'other', strimzo_id: 'o' });
/** Each list gets its own record, marked so that every reaction has something to change. */
const title = (isMarked: boolean): TitleRecord => ({
  _id: 't',
  strimzo_id: '1',
  liked: isMarked,
  disliked: isMarked,
  hidden: isMarked,
  addedToWatchList: isMarked,
});

function stateWith(isMarked: boolean): StoreState {
  const titles = () => [other(), title(isMarked)];
  const start = initialStoreState;
  const group = { ...start.actorDetail.movies, data: titles() };
  return {
    ...start,
    recommendations: { ...start.recommendations, data: titles(), filteredData: titles() },
    recommendationsForShowsAndMovies: {
      ...start.recommendationsForShowsAndMovies,
      data: titles(),
      filteredData: titles(),
    },
    recommendationsForStreamingNow: {
      ...start.recommendationsForStreamingNow,
      data: { filteredData: titles() },
    },
    watchlist: { ...start.watchlist, data: titles() },
    userProfile: { ...start.userProfile, likedMoviesOrShows: titles(), hiddenMoviesOrShows: titles() },
    onboardingMovies: { ...start.onboardingMovies, data: titles() },
    actorDetail: { ...start.actorDetail, movies: group, popular_for: { ...group, data: titles() } },
    movieOrShowDetail: {
      ...start.movieOrShowDetail,
      data: title(isMarked),
      similarMovies: { ...group, data: titles() },
    },
    newsDetails: { ...start.newsDetails, moviesAndShows: titles() },
    home: { ...start.home, widgets: { loading: false, data: [], sections: { widget7: { data: titles() } } } },
  };
}

const LISTS: Record<string, (state: StoreState) => unknown> = {
  'For You': (state) => state.recommendations.data,
  'For You, filtered': (state) => state.recommendations.filteredData,
  service: (state) => state.recommendationsForShowsAndMovies.data,
  'service, filtered': (state) => state.recommendationsForShowsAndMovies.filteredData,
  calendar: (state) => (state.recommendationsForStreamingNow.data as { filteredData: unknown }).filteredData,
  watchlist: (state) => state.watchlist.data,
  liked: (state) => state.userProfile.likedMoviesOrShows,
  hidden: (state) => state.userProfile.hiddenMoviesOrShows,
  'swipe deck': (state) => state.onboardingMovies.data,
  person: (state) => state.actorDetail.movies.data,
  'known for': (state) => state.actorDetail.popular_for.data,
  'open title': (state) => [state.movieOrShowDetail.data],
  similar: (state) => state.movieOrShowDetail.similarMovies.data,
  article: (state) => state.newsDetails.moviesAndShows,
  home: (state) => state.home.widgets.sections.widget7.data,
};

const MARKS = { L: 'liked', D: 'disliked', H: 'hidden', W: 'addedToWatchList' } as const;

/** "L+ D-": the marks that changed. "gone": the title left the list. */
function changesIn(list: string, type: string): string {
  const isSetting = ['ADD_TO_WATCHLIST', 'LIKE_MOVIE', 'DISLIKE_MOVIE', 'HIDE_MOVIE'].includes(type);
  const seen = new Set<string>();
  // Once with unmarked and once with marked records: the first shows what is set, the second what is cleared.
  for (const isMarked of [!isSetting, isSetting]) {
    const state = storeReducer(stateWith(isMarked), { type, payload: title(isMarked) });
    const record = (LISTS[list](state) as TitleRecord[]).find(({ _id }) => _id === 't');
    if (!record) return 'gone';
    for (const [letter, flag] of Object.entries(MARKS))
      if (record[flag] !== isMarked) seen.add(letter + (record[flag] ? '+' : '-'));
  }
  return [...seen].sort().join(' ');
}

// prettier-ignore
describe.each([
  //                      save   unsave  like     unlike  dislike  undislike  hide  unhide
  ['For You',             'W+',  'W-',   'D- L+', 'L-',   'D+ L-', 'D-',      'H+', 'H-'  ],
  ['For You, filtered',   'W+',  'W-',   'D- L+', 'L-',   'D+ L-', 'D-',      'H+', 'H-'  ],
  ['service',             'W+',  'W-',   'D- L+', 'L-',   'D+ L-', 'D-',      'H+', 'H-'  ],
  ['service, filtered',   'W+',  'W-',   'D- L+', 'L-',   'D+ L-', 'D-',      'H+', 'H-'  ],
  ['calendar',            'W+',  'W-',   '',      '',     '',      '',        'H+', 'H-'  ],
  ['watchlist',           '',    'gone', 'L+',    'L-',   'gone',  'D-',      'H+', 'H-'  ],
  ['liked',               'W+',  'W-',   'L+',    'gone', 'gone',  '',        'H+', 'H-'  ],
  ['hidden',              '',    '',     '',      '',     '',      '',        '',   'gone'],
  ['swipe deck',          '',    '',     'L+',    '',     'D+',    'D-',      '',   ''    ],
  ['person',              'W+',  'W-',   'D- L+', 'L-',   'D+',    'D-',      'H+', 'H-'  ],
  ['known for',           'W+',  'W-',   'D- L+', 'L-',   'D+',    'D-',      'H+', 'H-'  ],
  ['open title',          'W+',  'W-',   'D- L+', 'L-',   'D+ L-', 'D-',      '',   ''    ],
  ['similar',             'W+',  'W-',   '',      '',     '',      '',        'H+', 'H-'  ],
  ['article',             'W+',  'W-',   '',      '',     '',      '',        '',   ''    ],
  ['home',                'W+',  'W-',   '',      '',     '',      '',        'H+', 'H-'  ],
])('list "%s"', (list, ...expected) => {
  test.each(Object.keys(REACTIONS).map((type, column) => [type, expected[column]]))(
    '%s: %s',
    (type, changes) => expect(changesIn(list, type)).toBe(changes),
  );
});

describe.each([
  ['ADD_TO_WATCHLIST', (state: StoreState) => state.watchlist.data],
  ['LIKE_MOVIE', (state: StoreState) => state.userProfile.likedMoviesOrShows],
  ['HIDE_MOVIE', (state: StoreState) => state.userProfile.hiddenMoviesOrShows],
])('%s', (type, listOf) => {
  test('puts a new title first, once', () => {
    const payload = title(false);
    const once = storeReducer(initialStoreState, { type, payload });
    const twice = storeReducer(once, { type, payload: title(false) });
    expect(listOf(twice)).toEqual([payload]);
    expect(listOf(twice)[0]).toBe(payload);
  });

  test('without a title changes nothing', () => {
    expect(storeReducer(initialStoreState, { type })).toBe(initialStoreState);
  });
});

test('keeps lists without the title as the same objects', () => {
  const before = stateWith(false);
  const after = storeReducer(before, { type: 'LIKE_MOVIE', payload: { _id: 'new' } });
  expect(after.recommendations).toBe(before.recommendations);
  expect(after.home).toBe(before.home);
});

test('matches titles in For You by strimzo_id alone for dislikes, but not for likes', () => {
  const payload = { _id: 'another', strimzo_id: '1' };
  const [liked, disliked] = ['LIKE_MOVIE', 'DISLIKE_MOVIE'].map(
    (type) => storeReducer(stateWith(false), { type, payload }).recommendations.data[1],
  );
  expect([liked.liked, disliked.disliked]).toEqual([false, true]);
});

test('marks a title on Home and on pages under every _id it has', () => {
  const copies = () => [title(false), { ...title(false), _id: 'another' }];
  const before = stateWith(false);
  const { home } = before;
  const state = {
    ...before,
    home: { ...home, widgets: { ...home.widgets, sections: { widget7: { data: copies() } } } },
    pageTitles: { grid: { data: copies() } },
  };
  const savedAfter = (type: string) => {
    const after = storeReducer(state, { type, payload: { _id: 'third', strimzo_id: '1' } });
    return [after.home.widgets.sections.widget7, after.pageTitles.grid].map(({ data }) =>
      (data as TitleRecord[]).map(({ addedToWatchList }) => addedToWatchList),
    );
  };
  const both = (isSaved: boolean) => [
    [isSaved, isSaved],
    [isSaved, isSaved],
  ];
  expect(savedAfter('ADD_TO_WATCHLIST')).toEqual(both(true));
  expect(savedAfter('REMOVE_FROM_WATCHLIST')).toEqual(both(false));
});

test('unhides a title in a feed only by strimzo_id', () => {
  const unhide = (payload: TitleRecord) =>
    storeReducer(stateWith(true), { type: 'UNHIDE_MOVIE', payload }).recommendations.data[1].hidden;
  expect([unhide({ _id: 't' }), unhide({ _id: 'another', strimzo_id: '1' })]).toEqual([true, false]);
});

test('updates the liked and hidden titles of the global store', () => {
  const run = (...types: string[]) =>
    types.reduce(
      (state, type) => rootReducers(state, { type, payload: title(false) } as never),
      rootReducers(undefined, { type: '' }),
    ).userDataReducer.userData;
  expect(run('LIKE_MOVIE', 'HIDE_MOVIE')).toMatchObject({
    likedMoviesOrShows: [{ _id: 't', liked: true, hidden: true }],
    hiddenMoviesOrShows: [{ _id: 't' }],
  });
  expect(run('LIKE_MOVIE', 'HIDE_MOVIE', 'UNHIDE_MOVIE')).toMatchObject({
    likedMoviesOrShows: [{ _id: 't', hidden: false }],
    hiddenMoviesOrShows: [],
  });
  expect(run('LIKE_MOVIE', 'DISLIKE_MOVIE').likedMoviesOrShows).toEqual([]);
});
