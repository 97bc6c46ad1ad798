import { describe, expect, test } from 'vitest';
import { rootReducers } from './rootReducers';

type TestAction = [type: string, payload?: unknown];
const getStateAfter = (...actions: TestAction[]) =>
  actions.reduce(
    (state, [type, payload]) => rootReducers(state, { type, payload } as never),
    rootReducers(undefined, { type: '' }),
  );

describe('the open title', () => {
  const title = { _id: 't' };
  test.each([
    ['a list of series', 'FETCH_SHOW_DETAIL_SUCCESS', { shows: [title, { _id: 'u' }] }],
    ['a nested record', 'FETCH_MOVIE_DETAIL_SUCCESS', { data: title }],
    ['a bare record', 'FETCH_MOVIE_DETAIL_SUCCESS', title],
    ['a match', 'FETCH_SPORT_DETAIL_SUCCESS', { data: title }],
  ])('is stored if the response is %s', (_case, type, payload) => {
    const { data, actualData } = getStateAfter([type, payload]).movieOrShowDetails.movieOrShowDetail;
    expect([data, actualData]).toEqual([{ data: title }, { data: title }]);
    expect(data.data).not.toBe(actualData?.data);
  });

  test('gets its similar titles even if it failed to load', () => {
    const failed: TestAction = ['FETCH_MOVIE_DETAIL_FAILURE'];
    expect(getStateAfter(failed).movieOrShowDetails.movieOrShowDetail).toEqual({ data: {} });
    const { similarMoviesOrShows } = getStateAfter(failed, ['FETCH_SIMILAR_MOVIES_OR_SHOWS_SUCCESS', [title]])
      .movieOrShowDetails.movieOrShowDetail;
    expect(similarMoviesOrShows).toMatchObject({ data: [title], loading: false });
  });
});

describe('search', () => {
  const getTrendingNames = (response: object) =>
    getStateAfter([
      'FETCH_TRENDING_SEARCH_SUCCESS',
      { data: response },
    ]).searchResults.searchResults.trending.map(({ name }) => name);

  test('sorts trending titles by year, then by rank', () => {
    const rank = [
      { order: 2, movie: { name: 'A', release_year: 2020 } },
      { order: 1, show: { name: 'B', release_year: 2021 } },
      { order: 3, movie: { name: 'C', release_year: 2020 } },
    ];
    expect(getTrendingNames({ rank })).toEqual(['B', 'A', 'C']);
  });

  test.each([
    ['the only one has no year', { rank: [{ order: 1, movie: { name: 'A', release_year: null } }] }],
    ['the response has none', {}],
  ])('shows no trending titles if %s', (_case, response) => expect(getTrendingNames(response)).toEqual([]));

  const tabSearchActions: TestAction[] = [
    ['FETCH_SEARCH_RESULT_SUCCESS', { data: { result: [{ name: 'all' }], nextPage: 2 } }],
    ['INITIATE_FILTER_SEARCH'],
    ['FILTER_SEARCH_SUCCESS', { data: { result: [{ name: 'tab' }], nextPage: 2 } }],
  ];

  test('stores the results of a tab separately from the full results', () =>
    expect(getStateAfter(...tabSearchActions).searchResults.searchResults).toMatchObject({
      data: [{ name: 'all' }],
      filteredData: [{ name: 'tab' }],
      nextPage: 2,
    }));

  test('treats the results of a tab as complete after an empty page, but not after a failure', () => {
    const failed: TestAction[] = [...tabSearchActions, ['FILTER_MORE_SEARCH_BY_TYPE_FAILURE']];
    const emptyPage: TestAction = [
      'FILTER_MORE_SEARCH_BY_TYPE_SUCCESS',
      { data: { result: [], nextPage: 3 } },
    ];
    const filteredData = [{ name: 'tab' }];
    expect(getStateAfter(...failed).searchResults.searchResults).toMatchObject({ filteredData, nextPage: 2 });
    expect(getStateAfter(...failed, emptyPage).searchResults.searchResults).toMatchObject({
      filteredData,
      nextPage: 0,
    });
  });

  test('adds a title to the history only once', () => {
    const history = getStateAfter(
      ['ADD_TO_RECENT_HISTORY', { _id: '1' }],
      ['ADD_TO_RECENT_HISTORY', { _id: '2' }],
      ['ADD_TO_RECENT_HISTORY', { id: '1' }],
    ).searchResults.searchResults.recentHistory;
    expect(history).toEqual([{ _id: '2' }, { _id: '1' }]);
  });

  test('puts new entries before the saved history', () => {
    const history = getStateAfter(
      ['ADD_TO_RECENT_HISTORY', { _id: '2' }],
      ['RETRIEVE_APP_STATE', { searchResults: { recentHistory: [{ _id: '1' }, { id: '2' }] } }],
      ['RETRIEVE_APP_STATE', {}],
    ).searchResults.searchResults.recentHistory;
    expect(history).toEqual([{ _id: '2' }, { _id: '1' }]);
  });
});

const [a, b] = [{ _id: 'a' }, { _id: 'b' }];
const signIn: TestAction = ['ON_SUCCESS_LOGIN', { loginType: 'kxsso', name: 'sso', userId: '7' }];

test.each<[title: string, actions: TestAction[], state: object]>([
  [
    'stores the options of the actor picker',
    [['REQUEST_ONBOARDING_CASTS'], ['RECEIVE_ONBOARDING_CASTS_SUCCESS', { data: [{ cast: { _id: 'c' } }] }]],
    { onBoardingReducer: { onboardCasts: { loading: false, data: [{ _id: 'c' }] } } },
  ],
  [
    'stores every like, even a repeated one',
    [
      ['LIKE_MOVIE', a],
      ['LIKE_MOVIE', b],
      ['LIKE_MOVIE', a],
    ],
    { likeMovie: { likeorShowMovie: [a, b, a] } },
  ],
  [
    'removes a title from the watchlist, even if it was added twice',
    [
      ['ADD_TO_WATCHLIST', a],
      ['ADD_TO_WATCHLIST', b],
      ['ADD_TO_WATCHLIST', a],
      ['REMOVE_FROM_WATCHLIST', a],
    ],
    { movieOrShowWatchList: { MovieOrShowWatclist: [b] } },
  ],
  [
    "clears the user's likes and watchlist on sign-out",
    [['LIKE_MOVIE', a], ['ADD_TO_WATCHLIST', a], ['REMOVE_FROM_WATCHLIST', b], ['CLEAR_USER_TITLES']],
    {
      likeMovie: { likeorShowMovie: [] },
      movieOrShowWatchList: { MovieOrShowWatclist: [] },
      userDataReducer: { userData: { data: undefined } },
    },
  ],
  [
    'treats a list as filtered when more filtered titles arrive',
    [['MORE_FILTERED_RECOMMENDATIONS_SUCCESS', { pageName: 'Providers', response: {} }]],
    { onBoardingReducer: { refine: { forYouMoviesAndShows: { applyFilter: true } } } },
  ],
  [
    'clears the lists of the account deletion pages on sign-out',
    [
      ['SET_USER_PROFILE_ID', { userProfileID: 'kx-7' }],
      ['STORE_PRODUCT_INFO', { productList: { products: [{ name: 'ZEE5' }] } }],
      ['STORE_FEEDBACK_LIST', { feedBackList: [{ name: 'Others' }] }],
      ['CLEAR_USER_DATA'],
    ],
    { userProfileReducer: { userInfo: { userProfileID: 'kx-7', productInfo: [], feedBackList: [] } } },
  ],
  ['marks Home as outdated on sign-in', [signIn], { syncReducer: { sync: { homeSyncRequired: true } } }],
  [
    'clears the name but not the user ID on `ON_SUCCESS_LOGOUT`',
    [signIn, ['ON_SUCCESS_LOGOUT']],
    { userDataReducer: { userData: { isLogin: false, name: '', userId: '7' } } },
  ],
  [
    'removes the filter when the user leaves a search tab',
    [['INITIATE_FILTER_SEARCH'], ['REMOVE_SEARCH_FILTER']],
    { searchResults: { searchResults: { applyFilter: false, loading: false } } },
  ],
  [
    'clears liked titles while they reload',
    [['FETCH_USER_LIKES_SUCCESS', { data: [a], response: { nextPage: 2 } }], ['INITIATE_FETCH_USER_LIKES']],
    { userDataReducer: { userData: { likedMoviesOrShows: [], loading: true, nextPage: 0 } } },
  ],
  [
    'restores the original order of liked titles when sorting by relevance',
    [
      ['FETCH_USER_LIKES_SUCCESS', { data: [a, { _id: 'c', rating: 9 }] }],
      ['SORT_DATA', { pageName: 'Profile', sortType: 'rating' }],
      ['SORT_DATA', { pageName: 'Profile', sortType: 'relevance' }],
    ],
    { userDataReducer: { userData: { likedMoviesOrShows: [a, { _id: 'c' }] } } },
  ],
  [
    'keeps hidden titles when liked titles fail to load',
    [['FETCH_USER_HIDDENS_SUCCESS', { data: [a], response: { nextPage: 2 } }], ['FETCH_USER_LIKES_FAILURE']],
    { userDataReducer: { userData: { hiddenMoviesOrShows: [a], hidenLoading: false, nextPage: 0 } } },
  ],
  [
    'marks For You, but not Home, as outdated after the genres change',
    [
      ['UPDATE_FORYOU_SYNC_STATUS', false],
      ['UPDATE_SELECTED_GENRES', []],
    ],
    { syncReducer: { sync: { homeSyncRequired: false, foryouSyncRequired: true } } },
  ],
  [
    'clears the highlights but not the match when another tournament opens',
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
    'keeps highlights and other tournaments if a reload fails',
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
])('%s', (_case, actions, state) => expect(getStateAfter(...actions)).toMatchObject(state));

test('sorts liked titles on the profile page only', () => {
  const likes = [
    { _id: 'a', rating: 5, release_date: '2020-01-01' },
    { _id: 'b', rating: 9, release_date: '2019-01-01' },
    { _id: 'c' },
  ];
  const actions = likes.map((title): TestAction => ['LIKE_MOVIE', title]);
  const getSortedIds = (sortType: string, pageName = 'Profile') =>
    getStateAfter(...actions, ['SORT_DATA', { pageName, sortType }])
      .userDataReducer.userData.likedMoviesOrShows.map(({ _id }) => _id)
      .join('');
  expect([getSortedIds('rating'), getSortedIds('release_date'), getSortedIds('rating', 'ForYou')]).toEqual([
    'bac',
    'abc',
    'cba',
  ]);
});

test('keeps a Premium section in its place when it reloads', () => {
  const createSectionAction = (section_type: string, ...data: string[]): TestAction => [
    'SUBCRIPTION_WIDGET_LISTDATA',
    { section_type, data },
  ];
  const { data } = getStateAfter(
    createSectionAction('a', 'old'),
    createSectionAction('b'),
    createSectionAction('a', 'new'),
  ).subscriptionWidgetList.subscriptionWidListData;
  expect(data).toEqual([
    { section_type: 'a', data: ['new'] },
    { section_type: 'b', data: [] },
  ]);
});
