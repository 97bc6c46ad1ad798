import { reply } from '../http/router.mjs';

// The user's own lists and preferences, feeds, and rows of one language.

/** The user's lists: the two names in their endpoints, and the field in the person's record. */
const OWN_LISTS = [
  { path: 'like', of: 'like', field: 'likes' },
  { path: 'watchlist', of: 'watchlist', field: 'watchlist' },
  { path: 'hide', of: 'hidden', field: 'hidden' },
];

/** Refuses to add what is in the list already. */
const add =
  (field) =>
  async ({ body, headers, state }, next) => {
    const id = body?.movie_pref || body?.show_pref || body?.sport_pref;
    if (state.person(headers)[field].includes(id)) return reply(409, { message: 'It is there already' });
    const answer = await next();
    return answer.status === 201 ? reply(200, { success: true }) : answer;
  };

const remove = async (_request, next) => {
  const answer = await next();
  return answer.status === 200 ? reply(204) : answer;
};

/**
 * Imitates a server that removes hidden titles after paging: the second page is empty. Of the paging fields, only
 * `nextPage` is sent.
 */
const withEmptyPage = (name, place) => async (request, next) => {
  const page = Math.max(1, Number(request[place]?.page) || 1);
  const answer = await next({ [place]: { ...request[place], page: Math.max(1, page - 1) } });
  if (answer.status !== 200) return answer;
  const { currentPage: _page, lastPage: _last, totalDocuments: _count, nextPage, ...rest } = answer.body;
  const list = page === 2 ? [] : rest[name];
  return reply(200, { ...rest, [name]: list, nextPage: nextPage && page + 1 });
};

const read = async (request, next) => {
  if (request.query.limit > 100) return reply(400, { message: 'The limit is 100' });
  const answer = await withEmptyPage('result', 'query')(request, next);
  return answer.status === 404 ? reply(204) : answer;
};

const preferences = async (_request, next) => {
  const answer = await next();
  return answer.body.data.length > 0 ? answer : reply(404, { message: 'Nothing chosen yet' });
};
const savePreferences = async (_request, next) => (await next()) && reply(204);

/** Thrillers in two languages. */
const widgets = async (_request, next) => {
  const { body } = await next();
  const [{ active }] = body.result;
  const inTwo = (widget) =>
    widget.section === 'premium_thrillers' ? { ...widget, language: ['Hindi', 'Tamil'] } : widget;
  return reply(200, { result: [{ active: active.map(inTwo) }] });
};

export const choiceHandlers = {
  ...Object.fromEntries(
    OWN_LISTS.flatMap(({ path, of, field }) => [
      [`POST content/v3/mobile/${path}/add-${of}`, add(field)],
      [`DELETE content/v3/mobile/${path}/delete-${of}/:id`, remove],
      [`GET content/v3/mobile/${path}/get-${of}`, read],
    ]),
  ),
  'POST content/v2.1/mobile/re/filter/foryou': withEmptyPage('result', 'body'),
  'GET content/v3/mobile/user/auth/data/:id': preferences,
  'GET content/v3/mobile/user/data/:id': preferences,
  'PUT content/v3/mobile/user/auth/preferred-data': savePreferences,
  'PUT content/v3/mobile/user/preferred-data': savePreferences,
  'GET content/v2.1/mobile/widget/list': widgets,
};
