import { analyticsTracker } from '@/analytics/analyticsTracker';
import { sendRecommendationEvent } from '@/analytics/sendRecommendationEvent';
import { httpRequest } from '@/api/httpRequest';
import { paged, rankingResponse, searchResultRecord } from '@/constants/records';
import { listOf, type ValueOf } from '@/constants/shapes';
import { config } from '@/platform/config';
import { buildUrl, type QueryParams } from '@/utils/buildUrl';
import { randomId } from '@/utils/randomId';
import { ACTION_TYPES } from '../actionTypes';
import { appHeaders, getBodyIfValid, contentRequest } from './contentRequest';
import type { StoreRequest } from './storeRequest';

export type SearchQuery = {
  query: string;
  limit: number;
  /** The names of the preferred languages, joined by commas. */
  language?: string;
  page?: number | string;
  /** "all", "movie", "show", "cast", "crew", "sport", "story" or a kind of story. */
  type?: string;
  /** For stories: "all" or the alias of a publication. */
  source?: string;
  /** For stories: "relevance" or "recent". */
  sort_by?: string;
  filterType?: 'story' | '';
  isVoice?: boolean;
  /** "" for a guest. */
  usersUniqueId?: string;
};

const searchResponseShape = paged({ result: listOf(searchResultRecord) });
export type SearchResponse = ValueOf<typeof searchResponseShape>;

const SEARCH_PATH = 'v4/mobile/search/all';

const hasNoResults = (response?: SearchResponse) => response?.result?.length === 0;

function reportNoResults({ query, isVoice, usersUniqueId }: SearchQuery) {
  const event = isVoice ? 'voice_search_no_suggestion_shown' : 'search_no_suggestion_shown';
  analyticsTracker.track(event, { eventAction: query, eventLabel: query });
  const location = { page_name: 'SearchTab', event_location: 'SearchTab' };
  void sendRecommendationEvent(event, { ...location, voice_input: query, keyword: query }, usersUniqueId);
}

/** Fetches the first page of all results, in every language. */
const searchAllApi = async (search: SearchQuery) => {
  const path =
    SEARCH_PATH + buildUrl`?query=${search.query}&language=&limit=${search.limit}&page=1&type=all&source=all`;
  const response = await getBodyIfValid(contentRequest.get(path, appHeaders), searchResponseShape);
  if (hasNoResults(response)) reportNoResults(search);
  return response;
};

/** Searches within one result tab. */
const filterSearchApi = async (search: SearchQuery) => {
  const { query, limit, language, page, type } = search;
  const path =
    SEARCH_PATH + buildUrl`?query=${query}&limit=${limit}&language=${language}&page=${page}&type=${type}`;
  const sourceParams =
    search.filterType === 'story'
      ? buildUrl`&source=${search.source}&sort_by=${search.sort_by}`
      : '&source=all';
  const response = await getBodyIfValid(
    contentRequest.get(path + sourceParams, appHeaders),
    searchResponseShape,
  );
  if (hasNoResults(response) && Number(page) === 1) reportNoResults(search);
  return response;
};

/** Fetches the next page of all results. */
const autocompleteApi = (search: SearchQuery) =>
  getBodyIfValid(
    httpRequest.get(`${config.RECOMMENDATION_API_URL}/api/v3.1/mobile/search/v1.1/autocomplete-plain`, {
      headers: appHeaders,
      params: search,
    }),
    searchResponseShape,
  );

/** Fetches the next page of a result tab. */
const searchByTypeApi = ({ isVoice: _voice, usersUniqueId: _user, ...search }: SearchQuery) => {
  const isAllStories = search.type === 'story' && search.source === 'all';
  const path = isAllStories
    ? 'v3.1/mobile/search/all'
    : 'v3/mobile/search/api/v3.1/mobile/search/v1.1/searchlist';
  return getBodyIfValid(contentRequest.get(path, appHeaders, search), searchResponseShape);
};

const trendingSearchApi = (params: QueryParams) =>
  getBodyIfValid(
    contentRequest.get(
      buildUrl`v2.1/mobile/ranking?randomId=${randomId()}`,
      { ...appHeaders, Authorization: `Bearer ${config.MOBILE_SECRET_KEY_SEARCH_API}` },
      params,
    ),
    rankingResponse,
  );

const createSearchRequest = <Payload, Response>(
  send: (payload: Payload) => Promise<Response>,
  successType: string,
  failureType: string,
) => ({
  send,
  success: (response: unknown) => [{ type: successType, payload: { data: response } }],
  failure: { type: failureType },
});

export const searchRequests = {
  [ACTION_TYPES.INITIATE_SEARCH]: createSearchRequest(
    searchAllApi,
    ACTION_TYPES.FETCH_SEARCH_RESULT_SUCCESS,
    ACTION_TYPES.FETCH_SEARCH_RESULT_FAILURE,
  ),
  [ACTION_TYPES.INITIATE_FILTER_SEARCH]: createSearchRequest(
    filterSearchApi,
    ACTION_TYPES.FILTER_SEARCH_SUCCESS,
    ACTION_TYPES.FILTER_SEARCH_FAILURE,
  ),
  [ACTION_TYPES.INITIATE_LOAD_MORE_SEARCH]: createSearchRequest(
    autocompleteApi,
    ACTION_TYPES.FETCH_MORE_SEARCH_SUCCESS,
    ACTION_TYPES.FETCH_MORE_SEARCH_FAILURE,
  ),
  [ACTION_TYPES.INITIATE_FILTER_MORE_SEARCH_BY_TYPE]: createSearchRequest(
    searchByTypeApi,
    ACTION_TYPES.FILTER_MORE_SEARCH_BY_TYPE_SUCCESS,
    ACTION_TYPES.FILTER_MORE_SEARCH_BY_TYPE_FAILURE,
  ),
  [ACTION_TYPES.INITIATE_TRENDING_SEARCH]: createSearchRequest(
    trendingSearchApi,
    ACTION_TYPES.FETCH_TRENDING_SEARCH_SUCCESS,
    ACTION_TYPES.FETCH_TRENDING_SEARCH_FAILURE,
  ),
  [ACTION_TYPES.INITIATE_LOAD_MORE_TRENDING_SEARCH]: createSearchRequest(
    trendingSearchApi,
    ACTION_TYPES.FETCH_MORE_TRENDING_SEARCH_SUCCESS,
    ACTION_TYPES.FETCH_MORE_TRENDING_SEARCH_FAILURE,
  ),
} satisfies Record<string, StoreRequest>;
