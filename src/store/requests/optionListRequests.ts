import { genreRecord, languageRecord, paged, providerRecord, rankingResponse } from '@/constants/records';
import { listOf, type Shape } from '@/constants/shapes';
import { buildUrl, withQuery } from '@/utils/buildUrl';
import { ACTION_TYPES } from '../actionTypes';
import { getBodyIfValid, contentRequest } from './contentRequest';
import type { StoreRequest } from './storeRequest';

type OptionListParams = { limit: number; platform?: string; module_name?: string; page?: number };

const createListRequest = <Body>(
  getPath: (params: OptionListParams) => string,
  responseShape: Shape<Body>,
  successType: string,
  failureType: string,
): StoreRequest & { send(params: OptionListParams): Promise<Body | undefined> } => ({
  send: (params: OptionListParams) => getBodyIfValid(contentRequest.get(getPath(params)), responseShape),
  success: (body: unknown) => [{ type: successType, payload: body }],
  failure: { type: failureType, payload: [] },
  dispatchesFailureWhenEmpty: true,
});

/** No page uses the requests for genres and languages, and their responses aren't stored. */
export const optionListRequests = {
  [ACTION_TYPES.INITIATE_FETCH_ALL_GENRES_LIST]: createListRequest(
    ({ limit }) => buildUrl`v3/mobile/genre?limit=${limit}`,
    paged({ genres: listOf(genreRecord) }),
    ACTION_TYPES.FETCH_ALL_GENRES_SUCCESS,
    ACTION_TYPES.FETCH_ALL_GENRES_FAILURE,
  ),
  [ACTION_TYPES.INITIATE_FETCH_ALL_LANGUAGES]: createListRequest(
    ({ limit, platform }) => buildUrl`v3.1/mobile/language?limit=${limit}&platform=${platform}`,
    paged({ languages: listOf(languageRecord) }),
    ACTION_TYPES.FETCH_ALL_LANGUAGES_SUCCESS,
    ACTION_TYPES.FETCH_ALL_LANGUAGES_FAILURE,
  ),
  [ACTION_TYPES.INITIATE_FETCH_SERVICE_PROVIDERS_LIST]: createListRequest(
    ({ limit, platform }) => buildUrl`v2.1/mobile/provider?limit=${limit}&platform=${platform}`,
    paged({ providers: listOf(providerRecord) }),
    ACTION_TYPES.FETCH_SERVICE_PROVIDERS_SUCCESS,
    ACTION_TYPES.FETCH_SERVICE_PROVIDERS_FAILURE,
  ),
  [ACTION_TYPES.INITIATE_FETCH_SERVICE_PROVIDERS_LOAD_MORE_LIST]: createListRequest(
    ({ limit, module_name, platform, page }) =>
      withQuery('v2.1/mobile/ranking', { limit, module_name, platform, page }),
    rankingResponse,
    ACTION_TYPES.FETCH_SERVICE_PROVIDERS_LOAD_MORE_SUCCESS,
    ACTION_TYPES.FETCH_SERVICE_PROVIDERS_LOAD_MORE_FAILURE,
  ),
};
