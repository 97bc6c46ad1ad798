import { reply } from '../http/router.mjs';
import { RequestError } from '../http/readRequest.mjs';
import { findSportsRecord } from '../catalogue/sports.mjs';
import { isSeries, toShortTitleRecord, findTitle, withTextlessPosters } from '../catalogue/titles.mjs';
import { paginate } from './paging.mjs';

const getEntryId = (body) => body?.movie_pref || body?.show_pref || body?.sport_pref;

/** Likes, the watchlist and hidden titles work the same way. `field` is the list's name in the user's record. */
const addToList =
  (field) =>
  ({ body, headers, state }) => {
    const id = getEntryId(body);
    if (typeof id !== 'string')
      throw new RequestError(400, 'One of movie_pref, show_pref and sport_pref is required');
    const user = state.getUser(headers);
    user[field] = [id, ...user[field].filter((savedId) => savedId !== id)];
    return reply(201, { _id: id, ...body });
  };

const removeFromList =
  (field) =>
  ({ params, headers, state }) => {
    const user = state.getUser(headers);
    if (!user[field].includes(params.id)) return replyNotFound('This title was not in the list');
    user[field] = user[field].filter((id) => id !== params.id);
    return { _id: params.id, message: 'Removed' };
  };

/**
 * Returns the list's entry for an ID, or undefined if the ID is unknown. All lists except the watchlist get posters
 * without text, because the app darkens the bottom of these posters, where the name would be.
 */
const toListEntry = (field) => (id) => {
  const sportsRecord = findSportsRecord(id);
  if (sportsRecord) return { _id: id, sport_pref: sportsRecord };
  const title = findTitle(id);
  if (!title) return undefined;
  const card = toShortTitleRecord(title);
  return {
    _id: id,
    [isSeries(title) ? 'show_pref' : 'movie_pref']: field === 'watchlist' ? card : withTextlessPosters(card),
  };
};

const EMPTY_LIST_MESSAGES = {
  likes: 'You have not liked any titles yet. Titles you like will appear here.',
  watchlist: 'Your watchlist is empty. Titles you save will appear here.',
  hidden: 'You have not hidden any titles.',
};

const readList =
  (field) =>
  ({ query, headers, state }) => {
    const entries = state.getUser(headers)[field].map(toListEntry(field)).filter(Boolean);
    return entries.length ? paginate('result', entries, query) : replyNotFound(EMPTY_LIST_MESSAGES[field]);
  };

/** Says that a list is empty, or that a title isn't in it. The extra headers tell the app to trust this 404. */
const replyNotFound = (message) => reply(404, { message }, { status: '404', error_message: message });

export const userListRoutes = {
  'POST content/v3/mobile/like/add-like': addToList('likes'),
  'GET content/v3/mobile/like/get-like': readList('likes'),
  'DELETE content/v3/mobile/like/delete-like/:id': removeFromList('likes'),

  'POST content/v3/mobile/watchlist/add-watchlist': addToList('watchlist'),
  'GET content/v3/mobile/watchlist/get-watchlist': readList('watchlist'),
  'DELETE content/v3/mobile/watchlist/delete-watchlist/:id': removeFromList('watchlist'),

  'POST content/v3/mobile/hide/add-hidden': addToList('hidden'),
  'GET content/v3/mobile/hide/get-hidden': readList('hidden'),
  'DELETE content/v3/mobile/hide/delete-hidden/:id': removeFromList('hidden'),

  'POST content/v2/mobile/movie/dislike': ({ body, headers, state }) => {
    const id = body?.movieId || body?.showId;
    if (id) state.getUser(headers).dislikes.unshift(id);
    return { message: 'Noted' };
  },
};
