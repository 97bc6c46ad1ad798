import { expect, test } from 'vitest';
import { actions } from './actions';
import { initialStoreState } from './initialStoreState';
import { storeReducer } from './storeReducer';

type Event = [type: string, payload?: unknown];
const after = (...events: Event[]) =>
  events.reduce((state, [type, payload]) => storeReducer(state, { type, payload }), initialStoreState);

const answer = (id: string, nextPage?: number) => ({
  result: [{ _id: id }],
  nextPage,
  lastPage: 5,
  currentPage: 1,
});
const ids = (titles: { _id?: string }[]) => titles.map(({ _id }) => _id).join(' ');
const plain: Event = ['FETCH_RECOMMENDATIONS_SUCCESS', { response: answer('plain', 2) }];
const filtered: Event = [
  'FILTERED_RECOMMENDATIONS_SUCCESS',
  { pageName: 'ForYou', response: answer('filtered', 3), asked: { isFiltered: true } },
];

test('stores plain and filtered titles separately, each with its own pages', () => {
  const feed = after(plain, filtered).recommendations;
  expect([ids(feed.data), ids(feed.filteredData)]).toEqual(['plain', 'filtered']);
  expect(feed).toMatchObject({ nextPage: 2, nextPageForRefine: 3, loading: false });
  const anew = after(plain, filtered, ['INITIATE_FETCH_RECOMMENDATIONS', 'ForYou']);
  expect(anew.recommendations).toMatchObject({ data: [], nextPage: 0, nextPageForRefine: 3 });
});

test('updates the marks of all titles when the next page arrives', () => {
  const { data, nextPage } = after(
    plain,
    ['ADD_TO_WATCHLIST', { _id: 'second', addedToWatchList: true }],
    ['FETCH_MORE_RECOMMENDATIONS_SUCCESS', { response: answer('second') }],
  ).recommendations;
  expect(data.map(({ addedToWatchList }) => !!addedToWatchList)).toEqual([false, true]);
  expect(nextPage).toBe(0);
});

test("updates the marks of shown titles when the user's lists arrive", () => {
  const lists = (saved: string, liked: string): Event[] => [
    ['FETCH_WATCHLIST_SUCCESS', { data: [{ _id: saved }] }],
    ['FETCH_USER_LIKES_SUCCESS', { data: [{ _id: liked }] }],
    ['MARK_TITLES'],
  ];
  const marks = (...events: Event[]) => {
    const { data, filteredData } = after(plain, filtered, ...events).recommendations;
    return [...data, ...filteredData].map(({ addedToWatchList, liked }) => [!!addedToWatchList, !!liked]);
  };
  const before = lists('plain', 'filtered');
  expect(marks(...before)).toEqual([
    [true, false],
    [false, true],
  ]);
  expect(marks(...before, ...lists('filtered', 'filtered'))).toEqual([
    [false, false],
    [true, true],
  ]);
});

test.each([
  ['plain', ['INITIATE_MORE_RECOMMENDATIONS'], [actions.FETCH_MORE_RECOMMENDATIONS_FAILURE]],
  [
    'filtered',
    ['INITIATE_MORE_FILTERED_RECOMMENDATIONS', { pageName: 'ForYou' }],
    ['MORE_FILTERED_RECOMMENDATIONS_FAILURE', []],
  ],
])('keeps all titles when the next %s page fails', (_what, asked, failed) => {
  const before = after(plain, filtered);
  const { data, filteredData, loadMore } = after(
    plain,
    filtered,
    asked as Event,
    failed as Event,
  ).recommendations;
  expect([ids(data), ids(filteredData), loadMore]).toEqual([
    ids(before.recommendations.data),
    ids(before.recommendations.filteredData),
    false,
  ]);
});

test.each([
  ['FETCH_RECOMMENDATIONS_SUCCESS', 'recommendations.data'],
  ['FETCH_RECOMMENDATIONS_SUCCESS_FOR_MOVIES_AND_SHOWS', 'recommendationsForShowsAndMovies.data'],
  ['FILTERED_RECOMMENDATIONS_SUCCESS', 'recommendations.filteredData'],
  ['FETCH_RECOMMENDATIONS_SUCCESS_FOR_STREAMING_NOW', 'recommendationsForStreamingNow.data.filteredData'],
  ['FETCH_TIME_TO_KILL_MOVIES_SUCCESS', 'home.timeToKillMovies.data'],
])('removes duplicate titles: %s', (type, place) => {
  const result = [{ _id: 'a' }, { _id: 'b' }, { _id: 'a' }];
  const page = { pageName: 'ForYou', response: { result }, data: result, asked: { isFiltered: true } };
  const state = after([type, page]);
  expect(state).toHaveProperty(place, [
    expect.objectContaining(result[0]),
    expect.objectContaining(result[1]),
  ]);
});

test('the calendar recovers from a failed load', () => {
  const state = after(
    ['FETCH_RECOMMENDATIONS_FAILURE_FOR_STREAMING_NOW'],
    ['FETCH_RECOMMENDATIONS_SUCCESS_FOR_STREAMING_NOW', { response: answer('new') }],
  );
  expect(state.recommendationsForStreamingNow.data).toMatchObject({ filteredData: [{ _id: 'new' }] });
});

const episode = (season_number: number, episode_number: number) => ({ season_number, episode_number });
const saved: Event = ['FETCH_WATCHLIST_SUCCESS', { data: [{ _id: 'a' }], response: { nextPage: 2 } }];

test.each<[what: string, events: Event[], state: object]>([
  [
    'the watchlist stays while it loads anew',
    [saved, ['INITIATE_FETCH_WATCHLIST']],
    { watchlist: { data: [{ _id: 'a' }], loading: true, nextPage: 0 } },
  ],
  [
    'a further page joins the watchlist, and one that fails takes nothing away',
    [saved, ['FETCH_MORE_WATCHLIST_SUCCESS', { data: [{ _id: 'b' }] }], ['FETCH_MORE_WATCHLIST_FAILURE']],
    { watchlist: { data: [{ _id: 'a' }, { _id: 'b' }], loading: false, loadMore: false } },
  ],
  [
    'a row of Home waits for its titles',
    [['INITIATE_FETCH_SECTION_DATA', { section: 'widget7' }]],
    { home: { widgets: { sections: { widget7: { loading: true, data: [] } } } } },
  ],
  [
    'the Premium tab waits for its sections',
    [['FETCH_CHANNELS_SECTIONS_SUCCESS', [{}]], ['INITIAL_CHANNELS_SECTIONS']],
    { subscriptionSectionData: { data: [], loading: true } },
  ],
  [
    'what plays a title is noted, and the sections of a plan are gone with it',
    [['STORE_PREMIUM_USER_DATA_SUCCESS', [{}]], ['SET_CLEAR_INPUT', true], ['FETCH_CHANNELS_DATA_SUCCESS']],
    { premiumUserPlans: { data: [{}] }, setClearInput: true, subscriptionListData: { loading: false } },
  ],
  [
    'news for Home cannot be had',
    [
      ['FETCH_NEWS_FOR_HOME_SUCCESS', { data: [{}] }],
      ['FETCH_NEWS_FOR_HOME_FAILURE', []],
    ],
    { home: { news: { data: [], loading: false } } },
  ],
  [
    'an article has come',
    [['INITIATE_FETCH_NEWS_CONTENT_BY_ID'], ['FETCH_NEWS_CONTENT_BY_ID_SUCCESS', { id: 1 }]],
    { newsDetails: { data: { id: 1 }, loading: false } },
  ],
  [
    'reviews by critics stay when new ones cannot be had',
    [
      ['INITIATE_FETCH_CRITICS_REVIEW'],
      ['FETCH_CRITICS_REVIEW_SUCCESS', [{}]],
      ['FETCH_CRITICS_REVIEW_FAILURE'],
    ],
    { criticsReview: { data: [{}], loading: false } },
  ],
  [
    'a person has come',
    [['INITIATE_FETCH_ACTOR_DETAIL'], ['FETCH_ACTOR_DETAIL_SUCCESS', { movies: [{ movie: { _id: 'a' } }] }]],
    { actorDetail: { loading: false, movies: { loading: false, actualData: [{ _id: 'a' }] } } },
  ],
  [
    'an emptied search keeps its history',
    [
      ['RETRIEVE_APP_STATE', { searchResults: { data: [{}], recentHistory: [{}] } }],
      ['CLEAR_SEARCH_RESULTS'],
    ],
    { searchResults: { data: [], recentHistory: [{}], loading: false } },
  ],
  [
    'a filtered For You has come in another order',
    [
      plain,
      ['APPLY_REFINE_FILTER', { pageName: 'ForYou', filterByMovies: true }],
      ['INITIATE_SORT_RECOMMENDATIONS', 'ForYou'],
      ['SORT_RECOMMENDATIONS_SUCCESS', { response: answer('sorted') }],
    ],
    { recommendations: { data: [{ _id: 'plain' }], filteredData: [{ _id: 'sorted' }], loading: false } },
  ],
  [
    'a filter of For You ends with other recommendations, and its titles stay',
    [
      plain,
      ['APPLY_REFINE_FILTER', { pageName: 'ForYou', filterByMovies: true }],
      ['LOAD_RELEASE_YEARS', [{ release_year: 2024 }]],
      ['INITIATE_FETCH_RECOMMENDATIONS'],
    ],
    {
      recommendations: { data: [{ _id: 'plain' }] },
      refine: { forYou: { applyFilter: false } },
      releaseYears: { data: [] },
    },
  ],
  [
    'titles that nobody has asked for come where the page shows them',
    [
      ['FILTERED_RECOMMENDATIONS_SUCCESS', { pageName: 'ForYou', response: answer('whole') }],
      ['APPLY_REFINE_FILTER', { pageName: 'Providers', filterByShows: true }],
      ['FILTERED_RECOMMENDATIONS_SUCCESS', { pageName: 'Providers', response: answer('narrowed') }],
    ],
    {
      recommendations: { data: [{ _id: 'whole' }], filteredData: [] },
      recommendationsForShowsAndMovies: { data: [], filteredData: [{ _id: 'narrowed' }] },
    },
  ],
  [
    'a service begins with its films, in the order of before',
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
    'years to choose from come once each, the latest first',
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
    'the next person finds every page as nobody has narrowed it',
    [['APPLY_FILTER_FOR_STREAMING_NOW'], ['CLEAR_USER_TITLES']],
    { newRefine: initialStoreState.newRefine },
  ],
  [
    'a season has its episodes by number',
    [
      [
        'RETRIEVE_APP_STATE',
        { movieOrShowDetail: { episodes: { data: [episode(2, 1), episode(1, 2), episode(1, 1)] } } },
      ],
      ['FILTER_EPISODES', { seasonNumber: 1, releaseYear: null }],
    ],
    { movieOrShowDetail: { episodes: { filteredData: [episode(1, 1), episode(1, 2)], applyFilter: true } } },
  ],
  [
    'similar films load, and no filter is left of those before',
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
    'marks of the page in front',
    [
      ['UPDATE_DEEPLINK_USER_STATE', true],
      ['CHANGE_NAVIGATION_STATUS', { data: true }],
      ['CHECK_IS_COUPON_APPLIED', true],
    ],
    { isDeeplinking: true, isCouponApplied: true, refine: { forYou: { isPageNavigated: true } } },
  ],
])('%s', (_what, events, state) => expect(after(...events)).toMatchObject(state));

test('drops empty newsroom entries, and clears the list when a page fails', () => {
  const first: Event = ['FETCH_NEWS_ROOM_CONTENTS_SUCCESS', { news: [{ id: 1 }, null], nextPage: 2 }];
  expect(after(first).newsRoomContents).toMatchObject({ data: [{ id: 1 }], nextPage: 2, lastPage: 0 });
  expect(after(first, ['FETCH_MORE_NEWS_ROOM_CONTENTS_FAILURE']).newsRoomContents.data).toEqual([]);
});
