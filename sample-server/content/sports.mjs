import { isOver, matches, sportsRecords, findSportsRecord, tournaments } from '../catalogue/sports.mjs';
import { reply } from '../http/router.mjs';
import { paginate } from './paging.mjs';

/** Creates a handler that only finds the given records. Tournaments and matches have separate endpoints. */
const createDetailsHandler =
  (records) =>
  ({ query }) => {
    const record = findSportsRecord(query.strimzo_id);
    return records.includes(record) ? record : reply(404, { message: 'Not found' });
  };

/** Returns the other tournaments of the same sport. The app sends the sport as `content_type`, such as "Cricket". */
const getOtherTournaments = ({ content_type, strimzoId }) => {
  const currentRecord = findSportsRecord(strimzoId);
  return tournaments.filter(
    ({ _id, format }) =>
      format === content_type && _id !== currentRecord?._id && _id !== currentRecord?.tournament?._id,
  );
};

export const sportsRoutes = {
  'GET content/v3.1/web/tournaments/details': createDetailsHandler(tournaments),
  'GET content/v3.1/web/tournaments/sports-details': createDetailsHandler(matches),
  'GET content/v3.1/web/tournaments/sports-highlights': ({ query }) =>
    paginate(
      'result',
      matches
        .filter(isOver)
        .filter(
          (match) => match.tournament?._id === query.tournament_id && match.strimzo_id !== query.strimzo_id,
        ),
      query,
      { defaultLimit: 15 },
    ),
  // Unlike the next endpoint, this one returns records of other sports.
  'GET content/v3.1/web/tournaments/other': ({ query }) =>
    paginate(
      'result',
      sportsRecords.filter((record) => record.format !== query.content_type),
      query,
      { defaultLimit: 15 },
    ),
  'GET content/v3.1/web/tournaments/other/sport': ({ query }) =>
    paginate('result', getOtherTournaments(query), query, { defaultLimit: 15 }),
};
