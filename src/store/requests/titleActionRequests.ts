import { authStorage } from '@/api/authStorage';
import type { TitlePreferenceBody } from '@/api/corvidApi';
import { anything, record, text, type ValueOf } from '@/constants/shapes';
import { buildUrl } from '@/utils/buildUrl';
import { ACTION_TYPES } from '../actionTypes';
import { getBodyIfValid, contentRequest, getDeviceHeaders } from './contentRequest';
import type { StoreRequest } from './storeRequest';

// These requests are for future pages. Current pages change likes and the watchlist in src/account/titles.

type ListRemoval = { id: string; contentType: string };
const savedPreferenceRecord = record({ _id: text, movie_pref: text, show_pref: text });
type SavedPreference = ValueOf<typeof savedPreferenceRecord>;

async function getUserHeaders() {
  const client_id = await authStorage.getClientID();
  return getDeviceHeaders({ auth: await authStorage.getAuthToken(), user_id: client_id, client_id });
}

const createAddApi = (path: string) => async (preference: TitlePreferenceBody) =>
  getBodyIfValid(contentRequest.post(path, preference, await getUserHeaders()), savedPreferenceRecord);

const createRemoveApi =
  (path: string) =>
  async ({ id, contentType }: ListRemoval) =>
    getBodyIfValid(
      contentRequest.delete(path + buildUrl`${id}?contentType=${contentType}`, await getUserHeaders()),
      anything,
    );

const addLikeApi = createAddApi('v3/mobile/like/add-like');
const addWatchlistApi = createAddApi('v3/mobile/watchlist/add-watchlist');
const removeLikeApi = createRemoveApi('v3/mobile/like/delete-like/');
const removeWatchlistApi = createRemoveApi('v3/mobile/watchlist/delete-watchlist/');

/** Returns two actions: one with the server's response, and one that changes the store's lists. */
const getAddActions = (successType: string, listActionType: string) => (response: SavedPreference) => [
  { type: successType, payload: response },
  { type: listActionType, payload: { _id: response.movie_pref || response.show_pref } },
];
const getRemoveActions =
  (successType: string, listActionType: string) =>
  (response: unknown, { id }: ListRemoval) => [
    { type: successType, payload: response },
    { type: listActionType, payload: { _id: id } },
  ];

export const titleActionRequests = {
  [ACTION_TYPES.INITIATE_LIKE_MOVIE]: {
    send: addLikeApi,
    toResult: (response: SavedPreference) => response._id,
    success: getAddActions(ACTION_TYPES.LIKE_MOVIE_SUCCESS, ACTION_TYPES.LIKE_MOVIE),
    failure: { type: ACTION_TYPES.LIKE_MOVIE_FAILURE },
  },
  [ACTION_TYPES.INITIATE_ADD_TO_WATCHLIST]: {
    send: addWatchlistApi,
    success: getAddActions(ACTION_TYPES.ADD_TO_WATCHLIST_SUCCESS, ACTION_TYPES.ADD_TO_WATCHLIST),
    failure: { type: ACTION_TYPES.ADD_TO_WATCHLISTE_FAILURE },
  },
  [ACTION_TYPES.INITIATE_REMOVE_LIKE_MOVIE]: {
    send: removeLikeApi,
    success: getRemoveActions(ACTION_TYPES.REMOVE_LIKE_MOVIE_SUCCESS, ACTION_TYPES.REMOVE_MOVIE_LIKE),
    failure: { type: ACTION_TYPES.REMOVE_LIKE_MOVIE_FAILURE },
  },
  [ACTION_TYPES.INITIATE_REMOVE_FROM_WATCHLIST_MOVIE]: {
    send: removeWatchlistApi,
    success: getRemoveActions(
      ACTION_TYPES.REMOVE_FROM_WATCHLIST_MOVIE_SUCCESS,
      ACTION_TYPES.REMOVE_FROM_WATCHLIST,
    ),
    failure: { type: ACTION_TYPES.REMOVE_FROM_WATCHLIST_MOVIE_FAILURE },
    dispatchesFailureWhenEmpty: true,
  },
} satisfies Record<string, StoreRequest>;
