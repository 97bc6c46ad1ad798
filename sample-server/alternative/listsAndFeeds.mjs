import { reply } from '../http/router.mjs';

const USER_LISTS = [
  { path: 'like', listName: 'like', field: 'likes' },
  { path: 'watchlist', listName: 'watchlist', field: 'watchlist' },
  { path: 'hide', listName: 'hidden', field: 'hidden' },
];

const rejectDuplicate =
  (field) =>
  async ({ body, headers, state }, next) => {
    const id = body?.movie_pref || body?.show_pref || body?.sport_pref;
    if (state.getUser(headers)[field].includes(id)) return reply(409, { message: 'Already on the list' });
    const response = await next();
    return response.status === 201 ? reply(200, { success: true }) : response;
  };

const removeSuccessBody = async (_request, next) => {
  const response = await next();
  return response.status === 200 ? reply(204) : response;
};

/**
 * Imitates a server that removes hidden titles after paging: the second page is empty, and its titles follow on the
 * third. `paramsField` is the part of the request that contains the page number: "query" or "body".
 */
const insertEmptyPage = (paramsField) => async (request, next) => {
  const page = Math.max(1, Number(request[paramsField]?.page) || 1);
  const response = await next({ [paramsField]: { ...request[paramsField], page: Math.max(1, page - 1) } });
  if (response.status !== 200) return response;
  const {
    currentPage: _page,
    lastPage: _lastPage,
    totalDocuments: _total,
    nextPage,
    ...otherFields
  } = response.body;
  const result = page === 2 ? [] : otherFields.result;
  return reply(200, { ...otherFields, result, nextPage: nextPage && page + 1 });
};

const getAlternativeUserList = async (request, next) => {
  if (request.query.limit > 100) return reply(400, { message: 'The limit is 100' });
  const response = await insertEmptyPage('query')(request, next);
  return response.status === 404 ? reply(204) : response;
};

const rejectMissingPreferences = async (_request, next) => {
  const response = await next();
  return response.body.data.length > 0 ? response : reply(404, { message: 'Nothing chosen yet' });
};
const removeBody = async (_request, next) => (await next()) && reply(204);

const limitThrillerLanguages = async (_request, next) => {
  const { body } = await next();
  const [{ active }] = body.result;
  const limitLanguages = (widget) =>
    widget.section === 'premium_thrillers' ? { ...widget, language: ['Hindi', 'Tamil'] } : widget;
  return reply(200, { result: [{ active: active.map(limitLanguages) }] });
};

export const listAndFeedHandlers = {
  ...Object.fromEntries(
    USER_LISTS.flatMap(({ path, listName, field }) => [
      [`POST content/v3/mobile/${path}/add-${listName}`, rejectDuplicate(field)],
      [`DELETE content/v3/mobile/${path}/delete-${listName}/:id`, removeSuccessBody],
      [`GET content/v3/mobile/${path}/get-${listName}`, getAlternativeUserList],
    ]),
  ),
  'POST content/v2.1/mobile/re/filter/foryou': insertEmptyPage('body'),
  'GET content/v3/mobile/user/auth/data/:id': rejectMissingPreferences,
  'GET content/v3/mobile/user/data/:id': rejectMissingPreferences,
  'PUT content/v3/mobile/user/auth/preferred-data': removeBody,
  'PUT content/v3/mobile/user/preferred-data': removeBody,
  'GET content/v2.1/mobile/widget/list': limitThrillerLanguages,
};
