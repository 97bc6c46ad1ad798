import { authStorage } from '@/api/authStorage';
import type { TitlePreferenceBody } from '@/api/corvidApi';
import { anything, record, text, type ValueOf } from '@/constants/shapes';
import { encodeUrl } from '@/utils/encode';
import { ACTION_TYPES } from '../actionTypes';
import { bodyOf, contentRequest, deviceHeaders } from './contentRequest';
import type { StoreRequest } from './storeRequest';

// No screen sends these: likes and the watchlist are changed through src/account/titles.

type ReactionRemoval = { id: string; contentType: string };
const savedReaction = record({ _id: text, movie_pref: text, show_pref: text });
type SavedReaction = ValueOf<typeof savedReaction>;

async function userHeaders() {
  const client_id = await authStorage.getClientID();
  return deviceHeaders({ auth: await authStorage.getAuthToken(), user_id: client_id, client_id });
}

const addTo = (path: string) => async (preference: TitlePreferenceBody) =>
  bodyOf(contentRequest.post(path, preference, await userHeaders()), savedReaction);

const removeFrom =
  (path: string) =>
  async ({ id, contentType }: ReactionRemoval) =>
    bodyOf(
      contentRequest.delete(path + encodeUrl`${id}?contentType=${contentType}`, await userHeaders()),
      anything,
    );

const addLikeApi = addTo('v3/mobile/like/add-like');
const addWatchlistApi = addTo('v3/mobile/watchlist/add-watchlist');
const removeLikeApi = removeFrom('v3/mobile/like/delete-like/');
const removeWatchlistApi = removeFrom('v3/mobile/watchlist/delete-watchlist/');

/** First the server's response, then the event that changes the store's lists. */
const added = (successType: string, listType: string) => (saved: SavedReaction) => [
  { type: successType, payload: saved },
  { type: listType, payload: { _id: saved.movie_pref || saved.show_pref } },
];
const removed =
  (successType: string, listType: string) =>
  (answer: unknown, { id }: ReactionRemoval) => [
    { type: successType, payload: answer },
    { type: listType, payload: { _id: id } },
  ];

export const reactionRequests = {
  [ACTION_TYPES.INITIATE_LIKE_MOVIE]: {
    ask: addLikeApi,
    reply: (saved: SavedReaction) => saved._id,
    success: added(ACTION_TYPES.LIKE_MOVIE_SUCCESS, ACTION_TYPES.LIKE_MOVIE),
    failure: { type: ACTION_TYPES.LIKE_MOVIE_FAILURE },
  },
  [ACTION_TYPES.INITIATE_ADD_TO_WATCHLIST]: {
    ask: addWatchlistApi,
    success: added(ACTION_TYPES.ADD_TO_WATCHLIST_SUCCESS, ACTION_TYPES.ADD_TO_WATCHLIST),
    failure: { type: ACTION_TYPES.ADD_TO_WATCHLISTE_FAILURE },
  },
  [ACTION_TYPES.INITIATE_REMOVE_LIKE_MOVIE]: {
    ask: removeLikeApi,
    success: removed(ACTION_TYPES.REMOVE_LIKE_MOVIE_SUCCESS, ACTION_TYPES.REMOVE_MOVIE_LIKE),
    failure: { type: ACTION_TYPES.REMOVE_LIKE_MOVIE_FAILURE },
  },
  [ACTION_TYPES.INITIATE_REMOVE_FROM_WATCHLIST_MOVIE]: {
    ask: removeWatchlistApi,
    success: removed(ACTION_TYPES.REMOVE_FROM_WATCHLIST_MOVIE_SUCCESS, ACTION_TYPES.REMOVE_FROM_WATCHLIST),
    failure: { type: ACTION_TYPES.REMOVE_FROM_WATCHLIST_MOVIE_FAILURE },
    failsWhenEmpty: true,
  },
} satisfies Record<string, StoreRequest>;
