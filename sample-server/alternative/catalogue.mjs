import { reply } from '../http/router.mjs';

/** Every event has a list of matches. For a match, it's empty. */
async function matchDetails(_request, next) {
  const answer = await next();
  return answer.status === 200 ? reply(200, { ...answer.body, matches: [] }) : answer;
}

export const catalogueHandlers = {
  'GET content/v3.1/web/tournaments/sports-details': matchDetails,
};
