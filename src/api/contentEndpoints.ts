import type {
  ArticleRecord,
  GenreRecord,
  HomeWidgetEntry,
  LanguageRecord,
  PageCounters,
  PersonRecord,
  RankingResponse,
  RankingRow,
  ServiceRecord,
  TitleRecord,
} from '@/constants/records';
import { address, type QueryRecord } from '@/utils/encode';
import { randomId } from '@/utils/randomId';
import { callApi, contentApiClient, searchApiClient, type ApiResult } from './httpClients';
import type { RequestOptions } from './plainRequest';

type Id = string | number;
type Page = { page: number; limit: number };

/** The answer of a list: one page of `result`. */
type ResultPage<Entry> = PageCounters & { result?: Entry[] };
type Paged<Lists> = PageCounters & { totalDocuments?: number } & Lists;

/** `device_id`, the id under the one key that fits the kind of title, and the kind. */
export type TitlePreferenceBody = {
  device_id: string;
  movie_pref?: string;
  show_pref?: string;
  sport_pref?: string;
  content_type?: string;
};

export type DislikeBody = { deviceId: string; movieId: string; showId: string; userId: string };

export type RecommendationEvent = {
  event: string;
  details: Record<string, unknown>;
  context: Record<string, unknown>;
};

/** Which pages show ads, by the server's own page keys. */
export type AdsPageFlags = Record<string, boolean>;

export type StoredPreferences = { isOnboarded?: boolean; [preference: string]: unknown };

/** A list: the caller's record becomes the query. The path is a function when each call needs a new one. */
const list =
  <Body>(path: string | (() => string)) =>
  (params?: QueryRecord): Promise<ApiResult<Body>> =>
    callApi(() => contentApiClient.get<Body>(typeof path === 'string' ? path : path(), { params }));

/** Something whose address is made from the arguments. Wrong arguments reject before anything is sent. */
const lookup =
  <Body, Args extends unknown[]>(path: (...args: Args) => string) =>
  async (...args: Args): Promise<ApiResult<Body>> => {
    const url = path(...args);
    return callApi(() => contentApiClient.get<Body>(url));
  };

/** Something that is asked for or told with a body. */
const post =
  <Body = unknown, Sent extends object = object>(path: string | (() => string)) =>
  (data: Sent, options?: RequestOptions): Promise<ApiResult<Body>> =>
    callApi(() => contentApiClient.post<Body>(typeof path === 'string' ? path : path(), data, options));

const put = (path: string) => (data: object) => callApi(() => contentApiClient.put(path, data));

/** Takes a title out of one of the user's lists. */
const removal = (path: string) => (id: Id, params: { contentType?: string }) =>
  callApi(() => contentApiClient.delete(path + address`${id}`, { params }));

const ranking = list<RankingResponse>(() => address`/v2.1/mobile/ranking?randomId=${randomId()}`);
const dislike = post<unknown, DislikeBody>('/v2/mobile/movie/dislike');
const searchList = list<ResultPage<TitleRecord>>('/v3/mobile/search/api/v3.1/mobile/search/v1.1/searchlist');

/** Every operation of the content API. */
export const contentEndpoints = {
  // Recommendations
  fetchRecommendationsV3: post<ResultPage<TitleRecord>>('v2.1/mobile/re/filter/foryou'),
  fetchPostOnboardingRecommendations: post<ResultPage<TitleRecord>>(
    'v3/mobile/recommend/api/v3.1/mobile/re/v2.9/home/foryou',
  ),
  fetchRecommendations: post('v3/mobile/recommend/api/v3.1/mobile/re/v2.10/filter/movies'),
  getFilteredRecommendations: post('v3/mobile/recommend/v2.5/filter/movies'),
  getMoviesMatchScoreAPI: post('v3/mobile/recommend/v1/filter/movies'),
  getMoviesAlternateTitlesAPI: post('v3/mobile/recommend/v1.1/filter/movies'),
  getShowsMatchScoreAPI: post('v3/mobile/recommend/v1/filter/shows'),
  getShowsAlternateTitlesAPI: post('v3/mobile/recommend/v1.1/filter/shows'),
  getMoviesFromRecommendedEngine: async ({ page, limit, forYouParams }: Page & { forYouParams: object }) =>
    post(address`/v3/mobile/recommend/recommended-movie?page=${page}&limit=${limit}`)(forYouParams),
  getSimilarMoviesOrShows: post<ResultPage<TitleRecord>>('v3/mobile/recommend/v1/similar/movies'),
  getSimilarMovies: post('/v3/mobile/recommend/similar-movie'),
  getSimilarShows: post('/v3/mobile/recommend/similar-show'),
  getSimilarMoviesOrShowsNew: lookup<
    ResultPage<TitleRecord>,
    [{ strimzo_id: string; type: string; limit: number }]
  >(
    ({ strimzo_id, type, limit }) =>
      address`v2.1/mobile/mediaprogress/similar?strimzo_id=${strimzo_id}&type=${type}&limit=${limit}`,
  ),
  getTimetokillMovies: post<ResultPage<TitleRecord>>('v3/mobile/recommend/v1/discover/timetokill'),
  getFreeMovies: post('v3/mobile/recommend/v1/discover/free'),
  getTrendingMovies: post('v3/mobile/recommend/v1/discover/trending'),
  getDocumentaryMovies: post('v3/mobile/recommend/v1/discover/documentary'),
  getRecentlyPlayedMovies: post('v3/mobile/recommend/v1/discover/recently-viewed'),
  becauseYouWatched: lookup<RankingResponse, [Page]>(
    ({ page, limit }) =>
      address`v2.1/mobile/ranking/becauseyouwatched?page=${page}&limit=${limit}&randomId=${randomId()}`,
  ),

  // Rankings and widgets
  getWidgetList: list<{ result?: { active?: HomeWidgetEntry[] }[] }>(
    () => address`/v2.1/mobile/widget/list?randomId=${randomId()}`,
  ),
  getSectionData: ranking,
  getOnboardingMovies: ranking,
  getTrendingMoviesAndShows: ranking,
  getPlusStreaming: lookup<RankingResponse, [{ limit: number; module_name: string; platform: string }]>(
    ({ limit, module_name, platform }) =>
      address`/v3.1/mobile/ranking/?limit=${limit}&module_name=${module_name}&platform=${platform}`,
  ),
  getSectionList: list('/v3/mobile/ranking/section'),
  getSyncTriggerTime: lookup<{ sync?: { sync_triggered_at?: string } }, []>(() => 'v3/mobile/home/sync'),

  // Titles and people
  getMovieDetailsBySeoURL: lookup<{ movies?: TitleRecord[] }, [seoUrl: string]>(
    (seoUrl) => address`/v3.2/mobile/movie/seo/url?seoUrl=${seoUrl}`,
  ),
  getShowDetailsBySeoURL: lookup<{ shows?: TitleRecord[] }, [seoUrl: string]>(
    (seoUrl) => address`/v3.2/mobile/show/seo/url?seoUrl=${seoUrl}`,
  ),
  getMovieDetailsById: lookup<{ movies?: TitleRecord[] }, [id: Id]>(
    (id) => address`/v3.1/mobile/movie/${id}`,
  ),
  getShowDetailsById: lookup<{ shows?: TitleRecord[] }, [id: Id]>((id) => address`/v3.1/mobile/show/${id}`),
  getEpisodes: lookup((showId: Id) => address`/v3/mobile/episode/${showId}`),
  getMovieTrailers: lookup((id: Id) => address`/v3/mobile/trailer/${id}`),
  getCastORCrewBySeoURL: lookup<{ results?: PersonRecord[] }, [seoUrl: string]>(
    (seoUrl) => address`/v3.1/mobile/cast/seo/url/people?seoUrl=${seoUrl}`,
  ),
  getCastById: lookup((id: Id) => address`/v3.1/mobile/cast/${id}`),
  getCrewById: lookup((id: Id) => address`/v3.1/mobile/crew/${id}`),
  getCriticsReview: lookup<ResultPage<ArticleRecord>, [Page & { id: Id }]>(
    ({ id, page, limit }) => address`/v3/mobile/review/${id}/list?page=${page}&limit=${limit}`,
  ),

  // Catalogue
  getAllMovies: list<Paged<{ movies?: TitleRecord[] }>>('/v3.1/mobile/movie'),
  getAllShows: list<Paged<{ shows?: TitleRecord[] }>>('/v3.1/mobile/show'),
  fetchNewRelease: list<Paged<{ result?: TitleRecord[] }>>('v3.1/mobile/new-release'),
  getAllGenres: list<Paged<{ genres?: GenreRecord[] }>>('/v3/mobile/genre'),
  getAllLanguages: list<Paged<{ languages?: LanguageRecord[] }>>('/v3.1/mobile/language'),
  getOTTProviders: list<Paged<{ providers?: ServiceRecord[] }>>('/v3.1/mobile/provider'),
  getCastsForOnboarding: list<Paged<{ onboard?: { cast?: PersonRecord }[] }>>(
    '/v3.1/mobile/onboard/onboard/casts',
  ),
  getCrewsForOnboarding: list<
    Paged<{ onboard?: { _id?: string; crew?: PersonRecord | string; crew_url?: string }[] }>
  >('/v3.1/mobile/onboard/onboard/crews'),

  // Search
  globalSearch: (params?: QueryRecord) =>
    callApi(() =>
      searchApiClient.get<ResultPage<TitleRecord>>('/v3.1/mobile/search/v1.1/autocomplete-plain', { params }),
    ),
  globalSearchWithType: searchList,
  /** Further results under the filters "Short films" and "Documentaries". */
  globalSearchActors: searchList,

  // The user's lists. An empty list is answered with 404, and the headers say so.
  addWatchlist: post<unknown, TitlePreferenceBody>('/v3/mobile/watchlist/add-watchlist'),
  getWatchlists: list<ResultPage<TitleRecord>>('/v3/mobile/watchlist/get-watchlist'),
  deleteWatchlist: removal('/v3/mobile/watchlist/delete-watchlist/'),
  addLike: post<unknown, TitlePreferenceBody>('/v3/mobile/like/add-like'),
  getLikes: list<ResultPage<TitleRecord>>('/v3/mobile/like/get-like'),
  deleteLike: removal('/v3/mobile/like/delete-like/'),
  addHide: post<unknown, TitlePreferenceBody>('/v3/mobile/hide/add-hidden'),
  getHides: list<ResultPage<TitleRecord>>('/v3/mobile/hide/get-hidden'),
  deleteHide: removal('/v3/mobile/hide/delete-hidden/'),
  dislikeMoviesOrShows: dislike,
  dislikeMovie: dislike,

  // Preferences
  captureLoggedUserPreferences: put('v3/mobile/user/auth/preferred-data'),
  captureOnboardUserPreferences: put('v3/mobile/user/preferred-data'),
  getUserOnboardingPreferences: lookup<{ data?: StoredPreferences[] }, [clientId: Id]>(
    (clientId) => address`/v3/mobile/user/auth/data/${clientId}`,
  ),
  getUserOnboardingPreferencesForNonLoggedIn: lookup<{ data?: StoredPreferences[] }, [deviceId: string]>(
    (deviceId) => address`v3/mobile/user/data/${deviceId}`,
  ),

  // Account
  getFirstSeenData: post<
    { data?: { ads?: AdsPageFlags } },
    { client_id: string; device_id: string; platform: string }
  >(() => address`/v3/mobile/user/v2/first-seen?randomId=${randomId()}`),
  saveAuthData: post<
    unknown,
    { token: string; client_id: string; device_id: string; device_name: string; platform: string }
  >('v3/mobile/user/auth/login'),
  savelogoutData: post('v3/mobile/user/auth/logout'),

  // Analytics
  logREAnalytics: post<unknown, RecommendationEvent>('/v3/mobile/analytics/'),

  // Articles
  getNewsForHome: post<ResultPage<ArticleRecord>>('/v3.1/mobile/recommend/v1.3/news/source/content/home'),
  getNewsContentDetailbySeoURL: lookup<{ results?: ArticleRecord[] }, [seoUrl: string]>(
    (seoUrl) => address`/v3/mobile/news/seo/url?seoUrl=${seoUrl}`,
  ),
  getReviewDetailsBySeoURL: lookup<{ result?: ArticleRecord[] }, [seoUrl: string]>(
    (seoUrl) => address`/v2/web/review/seo/url?seoUrl=${seoUrl}`,
  ),
  getListicles: lookup<ResultPage<ArticleRecord>, [Page]>(
    ({ page, limit }) => address`v3/mobile/listicle/list?page=${page}&limit=${limit}`,
  ),
  getListicleDetails: lookup<{ result?: ArticleRecord[] }, [seoUrl: string]>(
    (seoUrl) => address`v3/mobile/listicle/seo/url/?seoUrl=${seoUrl}`,
  ),
  getSimilarNewsbySeoURL: lookup<
    { rank?: RankingRow[] },
    [article: string, kind: 'reviews' | 'news' | 'interviews' | 'listicles']
  >((article, kind) => address`/v3.1/web/article?article=${article}&content_type=${kind}`),
  getNewsContentDetailbyId: lookup((id: Id) => address`/v2/mobile/news/details/${id}`),
  getReviewDetails: lookup((id: Id) => address`/v3/mobile/review/details/${id}`),
  getNewsRoomContentsbyId: lookup((id: Id) => address`/v3/mobile/content/${id}`),

  // Support pages
  getSupportPages: list<{ results?: Record<string, string>[] }>('/v2.1/mobile/footer'),
  getAboutUsContents: list('/v3/mobile/about'),

  // Partner channels and plans
  getsubscriptionChannelSections: lookup(
    ({ platform, menu }: { platform: string; menu: string }) =>
      address`v3.1/mobile/widget/list/?platform=${platform}&menu=${menu}`,
  ),
  getsubscriptionChannelData: lookup(
    ({ menu, platform, limit, sectionName }: Record<'menu' | 'platform' | 'limit' | 'sectionName', Id>) =>
      address`v3.1/mobile/ranking/?module_name=${menu}&platform=${platform}&limit=${limit}&section=${sectionName}`,
  ),
  cancelBuyiedSubscription: (options?: RequestOptions) =>
    callApi(() => contentApiClient.delete('v4.1/web/plansubscribe/cancelsubscription', options)),
};
