import {
  articleRecord,
  fullArticleRecord,
  genreRecord,
  homeWidgetRecord,
  languageRecord,
  paged,
  pagedNonEmpty,
  personDetailRecord,
  personRecord,
  deckRankingResponse,
  rankingResponse,
  reviewRecord,
  catalogueServiceRecord,
  storedPreferencesRecord,
  titleRecord,
} from '@/constants/records';
import {
  anything,
  flag,
  isRecord,
  label,
  listOf,
  orNull,
  record,
  recordOf,
  text,
  webUrl,
  type Shape,
  type ValueOf,
} from '@/constants/shapes';
import { buildUrl, withQuery, type QueryParams } from '@/utils/buildUrl';
import { randomId } from '@/utils/randomId';
import { callApi, contentApiClient, searchApiClient, type ApiResult } from './httpClients';
import { emptyIfNotFound, type RequestOptions } from './httpRequest';
import { mobileLoginViaOtpDummy, mobileLoginViaPasswordDummy } from './guestAccountSignIn';

type Id = string | number;
type PageQuery = { page: number; limit: number };
type RankingQuery = { limit: number; module_name: string; platform: string; page?: number };

const resultPage = <Entry>(entry: Shape<Entry>) => paged({ result: listOf(entry) });
/**
 * The recommendation engine also returns the preferences that it used. If a filter is set, it may return films under
 * `movies` and series under `shows`.
 */
const recommendations = paged({
  result: listOf(titleRecord),
  movies: listOf(titleRecord),
  shows: listOf(titleRecord),
  type: text,
  userpref: record({ language: text, genreIds: listOf(text), providerIds: listOf(text) }),
});
/**
 * An entry in one of the user's lists. The title is in the field for its kind, which is null if the title has left the
 * catalogue.
 */
const userListEntry = record(
  { movie_pref: orNull(titleRecord), show_pref: orNull(titleRecord), sport_pref: orNull(titleRecord) },
  'movie_pref',
  'show_pref',
  'sport_pref',
);
/** `crew` is either a record, or just a name with the photo in `crew_url`. */
const onboardCrew = record(
  {
    _id: text,
    crew: (value) => (isRecord(value) ? personRecord(value) : label(value)),
    crew_url: webUrl,
  },
  'crew',
);
const moviesField = { movies: listOf(titleRecord) };
const showsField = { shows: listOf(titleRecord) };

export type TitlePreferenceEntry = ValueOf<typeof userListEntry>;

/** Only one `_pref` field has the title's ID. Which one depends on the list and the content type. */
export type TitlePreferenceBody = {
  device_id: string;
  movie_pref?: string;
  show_pref?: string;
  sport_pref?: string;
  content_type?: string;
};

type DislikeBody = { deviceId: string; movieId: string; showId: string; userId: string };

type RecommendationEvent = {
  event: string;
  details: Record<string, unknown>;
  context: Record<string, unknown>;
};

const preferencesResponse = record({ data: listOf(storedPreferencesRecord) });
const sessionResponse = record({ data: record({ data: record({ isOnboarded: flag }) }) });
type SessionResponse = ValueOf<typeof sessionResponse>;

// These helpers create the functions of `corvidApi`. `responseShape` describes the expected response body.

/** GET with the caller's query parameters. `path` is a function if each call needs a new URL. */
const getWithQuery =
  <Body>(path: string | (() => string), responseShape?: Shape<Body>) =>
  (params?: QueryParams): Promise<ApiResult<Body>> =>
    callApi(() => contentApiClient.get(typeof path === 'string' ? path : path(), { params }), responseShape);

/** GET with a URL built from the arguments. If they are invalid, the call rejects before anything is sent. */
const getWithPathParams =
  <Body, Args extends unknown[]>(buildPath: (...args: Args) => string, responseShape?: Shape<Body>) =>
  async (...args: Args): Promise<ApiResult<Body>> => {
    const url = buildPath(...args);
    return callApi(() => contentApiClient.get(url), responseShape);
  };

const post =
  <RequestBody extends object, Body = unknown>(path: string | (() => string), responseShape?: Shape<Body>) =>
  (data: RequestBody, options?: RequestOptions): Promise<ApiResult<Body>> =>
    callApi(
      () => contentApiClient.post(typeof path === 'string' ? path : path(), data, options),
      responseShape,
    );

const put = (path: string) => (data: object) =>
  callApi(() => contentApiClient.put(path, data, { isContentOptional: true }));

const add =
  <RequestBody extends object = TitlePreferenceBody>(path: string) =>
  (data: RequestBody) =>
    callApi(() => contentApiClient.post(path, data, { isContentOptional: true }));

const remove = (path: string) => (id: Id, params: { contentType?: string }) =>
  callApi(() => contentApiClient.delete(path + buildUrl`${id}`, { params, isContentOptional: true }));

/** Returns an empty record for new users, who have no preferences yet. */
const fetchStoredPreferences = (path: string) =>
  callApi(() => emptyIfNotFound(contentApiClient.get(path)), preferencesResponse);

const getRankingPath = () => buildUrl`/v2.1/mobile/ranking?randomId=${randomId()}`;
const getRanking = getWithQuery(getRankingPath, rankingResponse);
const addDislike = add<DislikeBody>('/v2/mobile/movie/dislike');
const getSearchList = getWithQuery(
  '/v3/mobile/search/api/v3.1/mobile/search/v1.1/searchlist',
  resultPage(titleRecord),
);

/** The client for the content server. Failed calls resolve too, but without `data`. */
export const corvidApi = {
  // Recommendations
  fetchRecommendationsV3: post('v2.1/mobile/re/filter/foryou', recommendations),
  fetchPostOnboardingRecommendations: post(
    'v3/mobile/recommend/api/v3.1/mobile/re/v2.9/home/foryou',
    recommendations,
  ),
  getSimilarMoviesOrShows: post('v3/mobile/recommend/v1/similar/movies', resultPage(titleRecord)),
  getTimetokillMovies: post('v3/mobile/recommend/v1/discover/timetokill', resultPage(titleRecord)),
  becauseYouWatched: getWithPathParams(
    ({ page, limit }: PageQuery) =>
      buildUrl`v2.1/mobile/ranking/becauseyouwatched?page=${page}&limit=${limit}&randomId=${randomId()}`,
    rankingResponse,
  ),

  // Rankings and widgets
  getWidgetList: getWithQuery(
    () => buildUrl`/v2.1/mobile/widget/list?randomId=${randomId()}`,
    pagedNonEmpty({ result: listOf(record({ active: listOf(homeWidgetRecord) }, 'active')) }),
  ),
  getSectionData: getRanking,
  getOnboardingMovies: getWithQuery(getRankingPath, deckRankingResponse),
  getPlusStreaming: getWithPathParams(
    ({ limit, module_name, platform, page }: RankingQuery) =>
      withQuery('/v3.1/mobile/ranking/', { limit, module_name, platform, page }),
    rankingResponse,
  ),
  getSyncTriggerTime: getWithPathParams(
    () => 'v3/mobile/home/sync',
    record({ sync: record({ sync_triggered_at: text }) }),
  ),

  // Titles and people
  getMovieDetailsBySeoURL: getWithPathParams(
    (seoUrl: string) => buildUrl`/v3.2/mobile/movie/seo/url?seoUrl=${seoUrl}`,
    record(moviesField),
  ),
  getShowDetailsBySeoURL: getWithPathParams(
    (seoUrl: string) => buildUrl`/v3.2/mobile/show/seo/url?seoUrl=${seoUrl}`,
    record(showsField),
  ),
  getMovieDetailsById: getWithPathParams((id: Id) => buildUrl`/v3.1/mobile/movie/${id}`, record(moviesField)),
  getShowDetailsById: getWithPathParams((id: Id) => buildUrl`/v3.1/mobile/show/${id}`, record(showsField)),
  getCastORCrewBySeoURL: getWithPathParams(
    (seoUrl: string) => buildUrl`/v3.1/mobile/cast/seo/url/people?seoUrl=${seoUrl}`,
    record({ results: listOf(personDetailRecord) }),
  ),
  getCriticsReview: getWithPathParams(
    ({ id, page, limit }: PageQuery & { id: Id }) =>
      buildUrl`/v3/mobile/review/${id}/list?page=${page}&limit=${limit}`,
    resultPage(reviewRecord),
  ),

  // Catalogue
  getAllMovies: getWithQuery('/v3.1/mobile/movie', paged(moviesField)),
  getAllShows: getWithQuery('/v3.1/mobile/show', paged(showsField)),
  getAllGenres: getWithQuery('/v3/mobile/genre', paged({ genres: listOf(genreRecord) })),
  getAllLanguages: getWithQuery('/v3.1/mobile/language', paged({ languages: listOf(languageRecord) })),
  getOTTProviders: getWithQuery(
    '/v3.1/mobile/provider',
    paged({ providers: listOf(catalogueServiceRecord) }),
  ),
  getCastsForOnboarding: getWithQuery(
    '/v3.1/mobile/onboard/onboard/casts',
    paged({ onboard: listOf(record({ cast: personRecord }, 'cast')) }),
  ),
  getCrewsForOnboarding: getWithQuery(
    '/v3.1/mobile/onboard/onboard/crews',
    paged({ onboard: listOf(onboardCrew) }),
  ),

  // The user's lists
  addWatchlist: add('/v3/mobile/watchlist/add-watchlist'),
  getWatchlists: getWithQuery('/v3/mobile/watchlist/get-watchlist', resultPage(userListEntry)),
  deleteWatchlist: remove('/v3/mobile/watchlist/delete-watchlist/'),
  addLike: add('/v3/mobile/like/add-like'),
  getLikes: getWithQuery('/v3/mobile/like/get-like', resultPage(userListEntry)),
  deleteLike: remove('/v3/mobile/like/delete-like/'),
  addHide: add('/v3/mobile/hide/add-hidden'),
  getHides: getWithQuery('/v3/mobile/hide/get-hidden', resultPage(userListEntry)),
  deleteHide: remove('/v3/mobile/hide/delete-hidden/'),
  dislikeMoviesOrShows: addDislike,
  dislikeMovie: addDislike,

  // Preferences
  captureLoggedUserPreferences: put('v3/mobile/user/auth/preferred-data'),
  captureOnboardUserPreferences: put('v3/mobile/user/preferred-data'),
  getUserOnboardingPreferences: (clientId: string) =>
    fetchStoredPreferences(buildUrl`/v3/mobile/user/auth/data/${clientId}`),
  getUserOnboardingPreferencesForNonLoggedIn: (deviceId: string) =>
    fetchStoredPreferences(buildUrl`v3/mobile/user/data/${deviceId}`),

  // Account
  getFirstSeenData: post(
    () => buildUrl`/v3/mobile/user/v2/first-seen?randomId=${randomId()}`,
    // Don't use `flag` here, because it also accepts 1 and "true", but only `true` turns on a page's ads.
    record({ data: record({ ads: recordOf(anything) }) }),
  ),
  saveAuthData: post<
    {
      token: string;
      client_id: string;
      device_id: string;
      device_name: string;
      platform?: string;
    },
    SessionResponse
  >('v3/mobile/user/auth/login', sessionResponse),
  mobileLoginViaOtpDummy,
  mobileLoginViaPasswordDummy,

  // Analytics
  logREAnalytics: post<RecommendationEvent>('/v3/mobile/analytics/'),

  // Articles
  getNewsForHome: post('/v3.1/mobile/recommend/v1.3/news/source/content/home', resultPage(reviewRecord)),
  getNewsContentDetailbySeoURL: getWithPathParams(
    (seoUrl: string) => buildUrl`/v3/mobile/news/seo/url?seoUrl=${seoUrl}`,
    record({ results: listOf(fullArticleRecord) }),
  ),
  getReviewDetailsBySeoURL: getWithPathParams(
    (seoUrl: string) => buildUrl`/v2/web/review/seo/url?seoUrl=${seoUrl}`,
    resultPage(fullArticleRecord),
  ),
  getListicles: getWithPathParams(
    ({ page, limit }: PageQuery) => buildUrl`v3/mobile/listicle/list?page=${page}&limit=${limit}`,
    resultPage(articleRecord),
  ),
  getListicleDetails: getWithPathParams(
    (seoUrl: string) => buildUrl`v3/mobile/listicle/seo/url/?seoUrl=${seoUrl}`,
    resultPage(fullArticleRecord),
  ),
  getSimilarNewsbySeoURL: getWithPathParams(
    (article: string, contentType: 'reviews' | 'news' | 'interviews' | 'listicles') =>
      buildUrl`/v3.1/web/article?article=${article}&content_type=${contentType}`,
    rankingResponse,
  ),

  // Support pages
  getSupportPages: getWithQuery('/v2.1/mobile/footer', record({ results: listOf(recordOf(text)) })),

  // No code in the app calls these functions.
  fetchRecommendations: post('v3/mobile/recommend/api/v3.1/mobile/re/v2.10/filter/movies'),
  getFilteredRecommendations: post('v3/mobile/recommend/v2.5/filter/movies'),
  getMoviesMatchScoreAPI: post('v3/mobile/recommend/v1/filter/movies'),
  getMoviesAlternateTitlesAPI: post('v3/mobile/recommend/v1.1/filter/movies'),
  getShowsMatchScoreAPI: post('v3/mobile/recommend/v1/filter/shows'),
  getShowsAlternateTitlesAPI: post('v3/mobile/recommend/v1.1/filter/shows'),
  getMoviesFromRecommendedEngine: async ({
    page,
    limit,
    forYouParams,
  }: PageQuery & { forYouParams: object }) =>
    post(buildUrl`/v3/mobile/recommend/recommended-movie?page=${page}&limit=${limit}`)(forYouParams),
  getSimilarMovies: post('/v3/mobile/recommend/similar-movie'),
  getSimilarShows: post('/v3/mobile/recommend/similar-show'),
  getSimilarMoviesOrShowsNew: getWithPathParams(
    ({ strimzo_id, type, limit }: { strimzo_id: string; type: string; limit: number }) =>
      buildUrl`v2.1/mobile/mediaprogress/similar?strimzo_id=${strimzo_id}&type=${type}&limit=${limit}`,
    resultPage(titleRecord),
  ),
  getFreeMovies: post('v3/mobile/recommend/v1/discover/free'),
  getTrendingMovies: post('v3/mobile/recommend/v1/discover/trending'),
  getDocumentaryMovies: post('v3/mobile/recommend/v1/discover/documentary'),
  getRecentlyPlayedMovies: post('v3/mobile/recommend/v1/discover/recently-viewed'),
  getTrendingMoviesAndShows: getRanking,
  getSectionList: getWithQuery('/v3/mobile/ranking/section'),
  getEpisodes: getWithPathParams((showId: Id) => buildUrl`/v3/mobile/episode/${showId}`),
  getMovieTrailers: getWithPathParams((id: Id) => buildUrl`/v3/mobile/trailer/${id}`),
  getCastById: getWithPathParams((id: Id) => buildUrl`/v3.1/mobile/cast/${id}`),
  getCrewById: getWithPathParams((id: Id) => buildUrl`/v3.1/mobile/crew/${id}`),
  fetchNewRelease: getWithQuery('v3.1/mobile/new-release', resultPage(titleRecord)),
  globalSearch: (params?: QueryParams) =>
    callApi(
      () => searchApiClient.get('/v3.1/mobile/search/v1.1/autocomplete-plain', { params }),
      resultPage(titleRecord),
    ),
  globalSearchWithType: getSearchList,
  /** Despite its name, this is for more results under the filters "Short films" and "Documentaries". */
  globalSearchActors: getSearchList,
  savelogoutData: post('v3/mobile/user/auth/logout'),
  getNewsContentDetailbyId: getWithPathParams((id: Id) => buildUrl`/v2/mobile/news/details/${id}`),
  getReviewDetails: getWithPathParams((id: Id) => buildUrl`/v3/mobile/review/details/${id}`),
  getNewsRoomContentsbyId: getWithPathParams((id: Id) => buildUrl`/v3/mobile/content/${id}`),
  getAboutUsContents: getWithQuery('/v3/mobile/about'),
  getsubscriptionChannelSections: getWithPathParams(
    ({ platform, menu }: { platform: string; menu: string }) =>
      buildUrl`v3.1/mobile/widget/list/?platform=${platform}&menu=${menu}`,
  ),
  getsubscriptionChannelData: getWithPathParams(
    ({ menu, platform, limit, sectionName }: Record<'menu' | 'platform' | 'limit' | 'sectionName', Id>) =>
      buildUrl`v3.1/mobile/ranking/?module_name=${menu}&platform=${platform}&limit=${limit}&section=${sectionName}`,
  ),
  cancelBuyiedSubscription: (options?: RequestOptions) =>
    callApi(() => contentApiClient.delete('v4.1/web/plansubscribe/cancelsubscription', options)),
};
