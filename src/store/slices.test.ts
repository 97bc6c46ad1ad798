import { describe, expect, test } from 'vitest';
import { rootReducers } from './rootReducers';

type Event = [type: string, payload?: unknown];
const after = (...events: Event[]) =>
  events.reduce(
    (state, [type, payload]) => rootReducers(state, { type, payload } as never),
    rootReducers(undefined, { type: '' }),
  );

describe('the open title', () => {
  const title = { _id: 't' };
  test.each([
    ['the first show of an answer', 'FETCH_SHOW_DETAIL_SUCCESS', { shows: [title, { _id: 'u' }] }],
    ['a prepared record', 'FETCH_MOVIE_DETAIL_SUCCESS', { data: title }],
    ['a bare record', 'FETCH_MOVIE_DETAIL_SUCCESS', title],
    ['a match', 'FETCH_SPORT_DETAIL_SUCCESS', { data: title }],
  ])('is %s', (_what, type, payload) => {
    const { data, actualData } = after([type, payload]).movieOrShowDetails.movieOrShowDetail;
    expect([data, actualData]).toEqual([{ data: title }, { data: title }]);
    expect(data.data).not.toBe(actualData?.data);
  });

  test('is cleared after a failure, but still accepts similar titles', () => {
    const failed: Event = ['FETCH_MOVIE_DETAIL_FAILURE'];
    expect(after(failed).movieOrShowDetails.movieOrShowDetail).toEqual({ data: {} });
    const { similarMoviesOrShows } = after(failed, ['FETCH_SIMILAR_MOVIES_OR_SHOWS_SUCCESS', [title]])
      .movieOrShowDetails.movieOrShowDetail;
    expect(similarMoviesOrShows).toMatchObject({ data: [title], loading: false });
  });
});

describe('search', () => {
  test('sorts trending titles by year, then by rank', () => {
    const rank = [
      { order: 2, movie: { name: 'A', release_year: 2020 } },
      { order: 1, show: { name: 'B', release_year: 2021 } },
      { order: 4, movie: { name: 'unknown', release_year: null } },
      { order: 3, movie: { name: 'C', release_year: 2020 } },
    ];
    const { trending } = after(['FETCH_TRENDING_SEARCH_SUCCESS', { data: { rank } }]).searchResults
      .searchResults;
    expect(trending.map(({ name }) => name)).toEqual(['B', 'A', 'C']);
    expect(
      after(['FETCH_TRENDING_SEARCH_SUCCESS', { data: {} }]).searchResults.searchResults.trending,
    ).toEqual([]);
  });

  test('pages a tab apart from the full results, and keeps its titles when a page fails', () => {
    const page = (name: string, nextPage: number) => ({ data: { result: name ? [{ name }] : [], nextPage } });
    const state = after(
      ['FETCH_SEARCH_RESULT_SUCCESS', page('all', 2)],
      ['INITIATE_FILTER_SEARCH'],
      ['FILTER_SEARCH_SUCCESS', page('tab', 2)],
      ['FILTER_MORE_SEARCH_BY_TYPE_FAILURE'],
      ['FILTER_MORE_SEARCH_BY_TYPE_SUCCESS', page('', 3)],
    ).searchResults.searchResults;
    expect(state).toMatchObject({ data: [{ name: 'all' }], filteredData: [{ name: 'tab' }], nextPage: 0 });
  });

  test('adds a title to the history only once', () => {
    const history = after(
      ['ADD_TO_RECENT_HISTORY', { _id: '1' }],
      ['ADD_TO_RECENT_HISTORY', { _id: '2' }],
      ['ADD_TO_RECENT_HISTORY', { id: '1' }],
    ).searchResults.searchResults.recentHistory;
    expect(history).toEqual([{ _id: '2' }, { _id: '1' }]);
  });

  test('puts new searches before the stored history', () => {
    const history = after(
      ['ADD_TO_RECENT_HISTORY', { _id: '2' }],
      ['RETRIEVE_APP_STATE', { searchResults: { recentHistory: [{ _id: '1' }, { id: '2' }] } }],
      ['RETRIEVE_APP_STATE', {}],
    ).searchResults.searchResults.recentHistory;
    expect(history).toEqual([{ _id: '2' }, { _id: '1' }]);
  });
});

const [a, b] = [{ _id: 'a' }, { _id: 'b' }];

test.each<[what: string, events: Event[], state: object]>([
  [
    'the picker has got its actors',
    [['REQUEST_ONBOARDING_CASTS'], ['RECEIVE_ONBOARDING_CASTS_SUCCESS', { data: [{ cast: { _id: 'c' } }] }]],
    { onBoardingReducer: { onboardCasts: { loading: false, data: [{ _id: 'c' }] } } },
  ],
  [
    'the device notes every like',
    [
      ['LIKE_MOVIE', a],
      ['LIKE_MOVIE', b],
      ['LIKE_MOVIE', a],
    ],
    { likeMovie: { likeorShowMovie: [a, b, a] } },
  ],
  [
    'a title that is taken off the watchlist is gone from the notes',
    [
      ['ADD_TO_WATCHLIST', a],
      ['ADD_TO_WATCHLIST', b],
      ['ADD_TO_WATCHLIST', a],
      ['REMOVE_FROM_WATCHLIST', a],
    ],
    { movieOrShowWatchList: { MovieOrShowWatclist: [b] } },
  ],
  [
    'a sign-out takes the notes away',
    [['LIKE_MOVIE', a], ['ADD_TO_WATCHLIST', a], ['REMOVE_FROM_WATCHLIST', b], ['CLEAR_USER_TITLES']],
    {
      likeMovie: { likeorShowMovie: [] },
      movieOrShowWatchList: { MovieOrShowWatclist: [] },
      userDataReducer: { userData: { data: undefined } },
    },
  ],
  [
    'a list with further filtered titles is filtered',
    [['MORE_FILTERED_RECOMMENDATIONS_SUCCESS', { pageName: 'Providers', response: {} }]],
    { onBoardingReducer: { refine: { forYouMoviesAndShows: { applyFilter: true } } } },
  ],
  [
    'what somebody was told they would lose with their account goes with them',
    [
      ['SET_USER_PROFILE_ID', { userProfileID: 'kx-7' }],
      ['STORE_PRODUCT_INFO', { productList: { products: [{ name: 'ZEE5' }] } }],
      ['STORE_FEEDBACK_LIST', { feedBackList: [{ name: 'Others' }] }],
      ['CLEAR_USER_DATA'],
    ],
    { userProfileReducer: { userInfo: { userProfileID: 'kx-7', productInfo: [], feedBackList: [] } } },
  ],
  [
    'a search tab can be left',
    [['INITIATE_FILTER_SEARCH'], ['REMOVE_SEARCH_FILTER']],
    { searchResults: { searchResults: { applyFilter: false, loading: false } } },
  ],
  [
    'liked titles load anew',
    [['FETCH_USER_LIKES_SUCCESS', { data: [a], response: { nextPage: 2 } }], ['INITIATE_FETCH_USER_LIKES']],
    { userDataReducer: { userData: { likedMoviesOrShows: [], loading: true, nextPage: 0 } } },
  ],
  [
    'loaded likes find back to their order',
    [
      ['FETCH_USER_LIKES_SUCCESS', { data: [a, { _id: 'c', rating: 9 }] }],
      ['SORT_DATA', { pageName: 'Profile', sortType: 'rating' }],
      ['SORT_DATA', { pageName: 'Profile', sortType: 'relevance' }],
    ],
    { userDataReducer: { userData: { likedMoviesOrShows: [a, { _id: 'c' }] } } },
  ],
  [
    'hidden titles count their pages, and stay when they cannot be had',
    [['FETCH_USER_HIDDENS_SUCCESS', { data: [a], response: { nextPage: 2 } }], ['FETCH_USER_LIKES_FAILURE']],
    { userDataReducer: { userData: { hiddenMoviesOrShows: [a], hidenLoading: false, nextPage: 0 } } },
  ],
  [
    'For You is out of date with other genres, until it has loaded',
    [
      ['UPDATE_FORYOU_SYNC_STATUS', false],
      ['UPDATE_SELECTED_GENRES', []],
    ],
    { syncReducer: { sync: { homeSyncRequired: false, foryouSyncRequired: true } } },
  ],
  [
    'a tournament takes the place of another, and the match stays',
    [
      ['GET_SPORTS_DETAIL_DATA', a],
      ['GET_TOURNAMENT_HIGHLIGHT', [a]],
      ['GET_SPORTS_DETAIL_CLEAR'],
      ['GET_TOURNAMENT_DETAIL', b],
    ],
    {
      sportsTournamentDetailsReducer: {
        sportsMatchDetail: { data: a, isLoading: false },
        sportsTournamentHighlight: { data: [], isLoading: true },
        sportsTournamentDetail: { data: b, isLoading: false },
      },
    },
  ],
  [
    'highlights and other tournaments stay when new ones cannot be had',
    [
      ['GET_SPORTS_HIGHLIGHT_DATA', [a]],
      ['GET_SPORTS_HIGHLIGHT_FAILURE'],
      ['GET_OTHER_TOURNAMENT', { result: [b] }],
      ['GET_OTHER_TOURNAMENT_FAILURE'],
    ],
    {
      sportsTournamentDetailsReducer: {
        sportsHighlightDetail: { highlightData: [a], isHighlightLoading: false },
        otherTournament: { data: { result: [b] }, isLoading: false },
      },
    },
  ],
])('%s', (_what, events, state) => expect(after(...events)).toMatchObject(state));

test('signs in, sorts likes and signs out', () => {
  const likes = [
    { _id: 'a', rating: 5, release_date: '2020-01-01' },
    { _id: 'b', rating: 9, release_date: '2019-01-01' },
    { _id: 'c' },
  ];
  const events: Event[] = [
    ['ON_SUCCESS_LOGIN', { loginType: 'kxsso', name: 'sso', userId: '7' }],
    ...likes.map((title): Event => ['LIKE_MOVIE', title]),
  ];
  const sorted = (sortType: string, pageName = 'Profile') =>
    after(...events, ['SORT_DATA', { pageName, sortType }])
      .userDataReducer.userData.likedMoviesOrShows.map(({ _id }) => _id)
      .join('');
  expect([sorted('rating'), sorted('release_date'), sorted('rating', 'ForYou')]).toEqual([
    'bac',
    'abc',
    'cba',
  ]);

  const { userDataReducer, syncReducer } = after(...events, ['ON_SUCCESS_LOGOUT']);
  expect(userDataReducer.userData).toMatchObject({ isLogin: false, name: '', userId: '7' });
  expect(syncReducer.sync.homeSyncRequired).toBe(true);
});

test('keeps the place of a Premium section that reloads', () => {
  const section = (section_type: string, ...data: string[]): Event => [
    'SUBCRIPTION_WIDGET_LISTDATA',
    { section_type, data },
  ];
  const { data } = after(section('a', 'old'), section('b'), section('a', 'new')).subscriptionWidgetList
    .subscriptionWidListData;
  expect(data).toEqual([
    { section_type: 'a', data: ['new'] },
    { section_type: 'b', data: [] },
  ]);
});
