import { expect, test } from 'vitest';
import { actions } from './actions';
import { initialStoreState } from './initialStoreState';
import { storeReducer } from './storeReducer';

type TestAction = [type: string, payload?: unknown];
const getStateAfter = (...testActions: TestAction[]) =>
  testActions.reduce((state, [type, payload]) => storeReducer(state, { type, payload }), initialStoreState);

const createResponse = (id: string, nextPage?: number) => ({
  result: [{ _id: id }],
  nextPage,
  lastPage: 5,
  currentPage: 1,
});
const joinIds = (titles: { _id?: string }[]) => titles.map(({ _id }) => _id).join(' ');
const unfilteredPageLoaded: TestAction = [
  'FETCH_RECOMMENDATIONS_SUCCESS',
  { response: createResponse('unfiltered', 2) },
];
const filteredPageLoaded: TestAction = [
  'FILTERED_RECOMMENDATIONS_SUCCESS',
  { pageName: 'ForYou', response: createResponse('filtered', 3), answeredRequest: { isFiltered: true } },
];

test('stores unfiltered and filtered titles separately', () => {
  const feed = getStateAfter(unfilteredPageLoaded, filteredPageLoaded).recommendations;
  expect([joinIds(feed.data), joinIds(feed.filteredData)]).toEqual(['unfiltered', 'filtered']);
  expect(feed).toMatchObject({ nextPage: 2, nextPageForRefine: 3, loading: false });
});

test('keeps the filtered For You titles when the unfiltered ones are cleared', () => {
  const feed = getStateAfter(unfilteredPageLoaded, filteredPageLoaded, [
    'INITIATE_FETCH_RECOMMENDATIONS',
    'ForYou',
  ]).recommendations;
  expect(feed).toMatchObject({ data: [], nextPage: 0, nextPageForRefine: 3 });
  expect(joinIds(feed.filteredData)).toBe('filtered');
});

test('marks watchlist titles when the next page of For You loads', () => {
  const { data, nextPage } = getStateAfter(
    unfilteredPageLoaded,
    ['ADD_TO_WATCHLIST', { _id: 'second', addedToWatchList: true }],
    ['FETCH_MORE_RECOMMENDATIONS_SUCCESS', { response: createResponse('second') }],
  ).recommendations;
  expect(data.map(({ addedToWatchList }) => !!addedToWatchList)).toEqual([false, true]);
  expect(nextPage).toBe(0);
});

test("updates the like and watchlist flags in For You when the user's lists load", () => {
  const getUserListActions = (savedId: string, likedId: string): TestAction[] => [
    ['FETCH_WATCHLIST_SUCCESS', { data: [{ _id: savedId }] }],
    ['FETCH_USER_LIKES_SUCCESS', { data: [{ _id: likedId }] }],
    ['MARK_TITLES'],
  ];
  const getFlags = (...testActions: TestAction[]) => {
    const { data, filteredData } = getStateAfter(
      unfilteredPageLoaded,
      filteredPageLoaded,
      ...testActions,
    ).recommendations;
    return [...data, ...filteredData].map(({ addedToWatchList, liked }) => [!!addedToWatchList, !!liked]);
  };
  const firstListActions = getUserListActions('unfiltered', 'filtered');
  expect(getFlags(...firstListActions)).toEqual([
    [true, false],
    [false, true],
  ]);
  expect(getFlags(...firstListActions, ...getUserListActions('filtered', 'filtered'))).toEqual([
    [false, false],
    [true, true],
  ]);
});

test.each([
  // The value of this failure action starts with a space.
  ['unfiltered', ['INITIATE_MORE_RECOMMENDATIONS'], [actions.FETCH_MORE_RECOMMENDATIONS_FAILURE]],
  [
    'filtered',
    ['INITIATE_MORE_FILTERED_RECOMMENDATIONS', { pageName: 'ForYou' }],
    ['MORE_FILTERED_RECOMMENDATIONS_FAILURE', []],
  ],
])('keeps all titles when the next %s page fails to load', (_case, request, failure) => {
  const stateBefore = getStateAfter(unfilteredPageLoaded, filteredPageLoaded);
  const { data, filteredData, loadMore } = getStateAfter(
    unfilteredPageLoaded,
    filteredPageLoaded,
    request as TestAction,
    failure as TestAction,
  ).recommendations;
  expect([joinIds(data), joinIds(filteredData), loadMore]).toEqual([
    joinIds(stateBefore.recommendations.data),
    joinIds(stateBefore.recommendations.filteredData),
    false,
  ]);
});

test.each([
  ['For You', 'FETCH_RECOMMENDATIONS_SUCCESS', 'recommendations.data'],
  [
    "a service's list",
    'FETCH_RECOMMENDATIONS_SUCCESS_FOR_MOVIES_AND_SHOWS',
    'recommendationsForShowsAndMovies.data',
  ],
  ['the filtered For You list', 'FILTERED_RECOMMENDATIONS_SUCCESS', 'recommendations.filteredData'],
  [
    'the calendar',
    'FETCH_RECOMMENDATIONS_SUCCESS_FOR_STREAMING_NOW',
    'recommendationsForStreamingNow.data.filteredData',
  ],
  ['the "Time to Kill" list', 'FETCH_TIME_TO_KILL_MOVIES_SUCCESS', 'home.timeToKillMovies.data'],
])('lists each title only once in %s', (_case, type, path) => {
  const result = [{ _id: 'a' }, { _id: 'b' }, { _id: 'a' }];
  const page = {
    pageName: 'ForYou',
    response: { result },
    data: result,
    answeredRequest: { isFiltered: true },
  };
  const state = getStateAfter([type, page]);
  expect(state).toHaveProperty(path, [
    expect.objectContaining(result[0]),
    expect.objectContaining(result[1]),
  ]);
});

test('loads the calendar after an earlier failure', () => {
  const state = getStateAfter(
    ['FETCH_RECOMMENDATIONS_FAILURE_FOR_STREAMING_NOW'],
    ['FETCH_RECOMMENDATIONS_SUCCESS_FOR_STREAMING_NOW', { response: createResponse('new') }],
  );
  expect(state.recommendationsForStreamingNow.data).toMatchObject({ filteredData: [{ _id: 'new' }] });
});

const createEpisode = (season_number: number, episode_number: number) => ({ season_number, episode_number });
const watchlistLoaded: TestAction = [
  'FETCH_WATCHLIST_SUCCESS',
  { data: [{ _id: 'a' }], response: { nextPage: 2 } },
];

test.each<[title: string, actions: TestAction[], state: object]>([
  [
    'keeps the watchlist while it reloads',
    [watchlistLoaded, ['INITIATE_FETCH_WATCHLIST']],
    { watchlist: { data: [{ _id: 'a' }], loading: true, nextPage: 0 } },
  ],
  [
    'keeps the loaded pages of the watchlist when the next one fails to load',
    [
      watchlistLoaded,
      ['FETCH_MORE_WATCHLIST_SUCCESS', { data: [{ _id: 'b' }] }],
      ['FETCH_MORE_WATCHLIST_FAILURE'],
    ],
    { watchlist: { data: [{ _id: 'a' }, { _id: 'b' }], loading: false, loadMore: false } },
  ],
  [
    'marks a Home section as loading',
    [['INITIATE_FETCH_SECTION_DATA', { section: 'widget7' }]],
    { home: { widgets: { sections: { widget7: { loading: true, data: [] } } } } },
  ],
  [
    'clears the Premium sections on `INITIAL_CHANNELS_SECTIONS`',
    [['FETCH_CHANNELS_SECTIONS_SUCCESS', [{}]], ['INITIAL_CHANNELS_SECTIONS']],
    { subscriptionSectionData: { data: [], loading: true } },
  ],
  [
    "stores the user's premium plans",
    [['STORE_PREMIUM_USER_DATA_SUCCESS', [{}]]],
    { premiumUserPlans: { data: [{}] } },
  ],
  [
    'marks the subscription list as loaded',
    [['FETCH_CHANNELS_DATA_SUCCESS']],
    { subscriptionListData: { data: [], loading: false } },
  ],
  [
    'clears the news on Home on `FETCH_NEWS_FOR_HOME_FAILURE`',
    [
      ['FETCH_NEWS_FOR_HOME_SUCCESS', { data: [{}] }],
      ['FETCH_NEWS_FOR_HOME_FAILURE', []],
    ],
    { home: { news: { data: [], loading: false } } },
  ],
  [
    'stores the open article',
    [['INITIATE_FETCH_NEWS_CONTENT_BY_ID'], ['FETCH_NEWS_CONTENT_BY_ID_SUCCESS', { id: 1 }]],
    { newsDetails: { data: { id: 1 }, loading: false } },
  ],
  [
    'keeps critic reviews on `FETCH_CRITICS_REVIEW_FAILURE`',
    [
      ['INITIATE_FETCH_CRITICS_REVIEW'],
      ['FETCH_CRITICS_REVIEW_SUCCESS', [{}]],
      ['FETCH_CRITICS_REVIEW_FAILURE'],
    ],
    { criticsReview: { data: [{}], loading: false } },
  ],
  [
    "stores a person's titles",
    [['INITIATE_FETCH_ACTOR_DETAIL'], ['FETCH_ACTOR_DETAIL_SUCCESS', { movies: [{ movie: { _id: 'a' } }] }]],
    { actorDetail: { loading: false, movies: { loading: false, actualData: [{ _id: 'a' }] } } },
  ],
  [
    'keeps the search history when results are cleared',
    [
      ['RETRIEVE_APP_STATE', { searchResults: { data: [{}], recentHistory: [{}] } }],
      ['CLEAR_SEARCH_RESULTS'],
    ],
    { searchResults: { data: [], recentHistory: [{}], loading: false } },
  ],
  [
    'sorts the filtered For You titles, not the unfiltered ones',
    [
      unfilteredPageLoaded,
      ['APPLY_REFINE_FILTER', { pageName: 'ForYou', filterByMovies: true }],
      ['INITIATE_SORT_RECOMMENDATIONS', 'ForYou'],
      ['SORT_RECOMMENDATIONS_SUCCESS', { response: createResponse('sorted') }],
    ],
    { recommendations: { data: [{ _id: 'unfiltered' }], filteredData: [{ _id: 'sorted' }], loading: false } },
  ],
  [
    'resets the For You filter without clearing the titles',
    [
      unfilteredPageLoaded,
      ['APPLY_REFINE_FILTER', { pageName: 'ForYou', filterByMovies: true }],
      ['LOAD_RELEASE_YEARS', [{ release_year: 2024 }]],
      ['INITIATE_FETCH_RECOMMENDATIONS'],
    ],
    {
      recommendations: { data: [{ _id: 'unfiltered' }] },
      refine: { forYou: { applyFilter: false } },
      releaseYears: { data: [] },
    },
  ],
  [
    'stores titles in the visible list if their request is unknown',
    [
      ['FILTERED_RECOMMENDATIONS_SUCCESS', { pageName: 'ForYou', response: createResponse('unfiltered') }],
      ['APPLY_REFINE_FILTER', { pageName: 'Providers', filterByShows: true }],
      ['FILTERED_RECOMMENDATIONS_SUCCESS', { pageName: 'Providers', response: createResponse('filtered') }],
    ],
    {
      recommendations: { data: [{ _id: 'unfiltered' }], filteredData: [] },
      recommendationsForShowsAndMovies: { data: [], filteredData: [{ _id: 'filtered' }] },
    },
  ],
  [
    "opens a service's films in the previous sort order",
    [
      ['SORT_DATA', { pageName: 'Providers', sortType: 'released', sortIndex: 1 }],
      ['INITIATE_FETCH_RECOMMENDATIONS_MOVIES_AND_SHOWS', { isMovies: true }],
    ],
    {
      refine: {
        forYouMoviesAndShows: {
          sortType: 'released',
          filter: { filterByMovies: true, filterByShows: false },
        },
      },
    },
  ],
  [
    'offers each release year once, latest first',
    [['LOAD_RELEASE_YEARS', [2019, 2024, 0, null, 2019].map((release_year) => ({ release_year }))]],
    {
      releaseYears: {
        data: [
          { id: 0, title: 2024 },
          { id: 1, title: 2019 },
        ],
      },
    },
  ],
  [
    'resets the calendar filter for the next user',
    [['APPLY_FILTER_FOR_STREAMING_NOW'], ['CLEAR_USER_TITLES']],
    { newRefine: initialStoreState.newRefine },
  ],
  [
    'filters the episodes by season, and sorts them by number',
    [
      [
        'RETRIEVE_APP_STATE',
        {
          movieOrShowDetail: {
            episodes: { data: [createEpisode(2, 1), createEpisode(1, 2), createEpisode(1, 1)] },
          },
        },
      ],
      ['FILTER_EPISODES', { seasonNumber: 1, releaseYear: null }],
    ],
    {
      movieOrShowDetail: {
        episodes: { filteredData: [createEpisode(1, 1), createEpisode(1, 2)], applyFilter: true },
      },
    },
  ],
  [
    'resets the filter for similar titles when a new list loads',
    [
      ['APPLY_REFINE_FILTER', { pageName: 'SimilarMovies', filterByMovies: true }],
      ['INITIATE_FETCH_SIMILAR_MOVIES'],
      ['FETCH_SIMILAR_SHOWS_FAILURE'],
    ],
    {
      movieOrShowDetail: { similarMovies: { loading: true }, similarShows: { loading: false } },
      refine: { similarMovies: { applyFilter: false } },
    },
  ],
  [
    'stores the flags for deep links, coupons, text fields and navigation',
    [
      ['UPDATE_DEEPLINK_USER_STATE', true],
      ['CHANGE_NAVIGATION_STATUS', { data: true }],
      ['CHECK_IS_COUPON_APPLIED', true],
      ['SET_CLEAR_INPUT', true],
    ],
    {
      isDeeplinking: true,
      isCouponApplied: true,
      setClearInput: true,
      refine: { forYou: { isPageNavigated: true } },
    },
  ],
])('%s', (_case, testActions, expectedState) =>
  expect(getStateAfter(...testActions)).toMatchObject(expectedState),
);

const newsroomLoaded: TestAction = [
  'FETCH_NEWS_ROOM_CONTENTS_SUCCESS',
  { news: [{ id: 1 }, null], nextPage: 2 },
];

test('drops empty newsroom entries', () => {
  expect(getStateAfter(newsroomLoaded).newsRoomContents).toMatchObject({
    data: [{ id: 1 }],
    nextPage: 2,
    lastPage: 0,
  });
});

test('clears the newsroom when it reloads or closes', () => {
  // Newsroom lists dispatch this action in both cases, despite its name.
  expect(
    getStateAfter(newsroomLoaded, ['FETCH_MORE_NEWS_ROOM_CONTENTS_FAILURE']).newsRoomContents.data,
  ).toEqual([]);
});
