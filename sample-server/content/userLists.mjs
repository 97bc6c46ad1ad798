import { reply } from '../http/router.mjs';
import { BadRequest } from '../http/readRequest.mjs';
import { sportWithId } from '../catalogue/sports.mjs';
import { isSeries, titleCard, titleWithKey, wordless } from '../catalogue/titles.mjs';
import { page } from './paging.mjs';

const preferred = (body) => body?.movie_pref || body?.show_pref || body?.sport_pref;

/** Likes, the watchlist and hidden titles all work the same. `list` is the field in the person's record. */
const add =
  (list) =>
  ({ body, headers, state }) => {
    const id = preferred(body);
    if (typeof id !== 'string')
      throw new BadRequest(400, 'One of movie_pref, show_pref and sport_pref is needed');
    const person = state.person(headers);
    person[list] = [id, ...person[list].filter((other) => other !== id)];
    return reply(201, { _id: id, ...body });
  };

const remove =
  (list) =>
  ({ params, headers, state }) => {
    const person = state.person(headers);
    if (!person[list].includes(params.id)) return nothing('This title was not in the list');
    person[list] = person[list].filter((id) => id !== params.id);
    return { _id: params.id, message: 'Removed' };
  };

/** All lists except the watchlist darken the bottom of their posters. */
const rowFor = (list) => (id) => {
  const sport = sportWithId(id);
  if (sport) return { _id: id, sport_pref: sport };
  const title = titleWithKey(id);
  if (!title) return undefined;
  const card = titleCard(title);
  return {
    _id: id,
    [isSeries(title) ? 'show_pref' : 'movie_pref']: list === 'watchlist' ? card : wordless(card),
  };
};

const EMPTY = {
  likes: 'You have not liked any titles yet. Titles you like will appear here.',
  watchlist: 'Your watchlist is empty. Titles you save will appear here.',
  hidden: 'You have not hidden any titles.',
};

const read =
  (list) =>
  ({ query, headers, state }) => {
    const rows = state.person(headers)[list].map(rowFor(list)).filter(Boolean);
    return rows.length ? page('result', rows, query) : nothing(EMPTY[list]);
  };

/** An empty list is a 404 with extra headers, which is how the app tells it from a failure. */
const nothing = (message) => reply(404, { message }, { status: '404', error_message: message });

export const userListRoutes = {
  'POST content/v3/mobile/like/add-like': add('likes'),
  'GET content/v3/mobile/like/get-like': read('likes'),
  'DELETE content/v3/mobile/like/delete-like/:id': remove('likes'),

  'POST content/v3/mobile/watchlist/add-watchlist': add('watchlist'),
  'GET content/v3/mobile/watchlist/get-watchlist': read('watchlist'),
  'DELETE content/v3/mobile/watchlist/delete-watchlist/:id': remove('watchlist'),

  'POST content/v3/mobile/hide/add-hidden': add('hidden'),
  'GET content/v3/mobile/hide/get-hidden': read('hidden'),
  'DELETE content/v3/mobile/hide/delete-hidden/:id': remove('hidden'),

  'POST content/v2/mobile/movie/dislike': ({ body, headers, state }) => {
    const id = body?.movieId || body?.showId;
    if (id) state.person(headers).dislikes.unshift(id);
    return { message: 'Noted' };
  },
};
