import { reply } from '../http/router.mjs';

/** Adds an empty `matches` to a match. Normally, only tournaments have this field. */
async function addEmptyMatches(_request, next) {
  const response = await next();
  return response.status === 200 ? reply(200, { ...response.body, matches: [] }) : response;
}

export const catalogueHandlers = {
  'GET content/v3.1/web/tournaments/sports-details': addEmptyMatches,
};
