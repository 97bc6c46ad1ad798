import { isOver, matches, sportItems, sportWithId, tournaments } from '../catalogue/sports.mjs';
import { reply } from '../http/router.mjs';
import { page } from './paging.mjs';

/** One endpoint knows the tournaments, the other the matches. */
const details =
  (events) =>
  ({ query }) => {
    const event = sportWithId(query.strimzo_id);
    return events.includes(event) ? event : reply(404, { message: 'Not found' });
  };

/** Returns the other tournaments of the same sport. */
const othersOfSport = ({ content_type, strimzoId }) => {
  const own = sportWithId(strimzoId);
  return tournaments.filter(
    ({ _id, format }) => format === content_type && _id !== own?._id && _id !== own?.tournament?._id,
  );
};

export const sportsRoutes = {
  'GET content/v3.1/web/tournaments/details': details(tournaments),
  'GET content/v3.1/web/tournaments/sports-details': details(matches),
  'GET content/v3.1/web/tournaments/sports-highlights': ({ query }) =>
    page(
      'result',
      matches
        .filter(isOver)
        .filter(
          (match) => match.tournament?._id === query.tournament_id && match.strimzo_id !== query.strimzo_id,
        ),
      query,
      15,
    ),
  'GET content/v3.1/web/tournaments/other': ({ query }) =>
    page(
      'result',
      sportItems.filter((item) => item.format !== query.content_type),
      query,
      15,
    ),
  'GET content/v3.1/web/tournaments/other/sport': ({ query }) =>
    page('result', othersOfSport(query), query, 15),
};
