import { fetchBody, plainRequest } from '@/api/plainRequest';
import { sportsList } from '@/constants/records';
import { config } from '@/platform/config';
import type { QueryRecord } from '@/utils/encode';
import { currentClientId } from './currentUser';

/** Requests tournaments and matches. Their service has its own key. */
export const sportsRequest = (path: string, params: QueryRecord) =>
  plainRequest.get<unknown>(`${config.APP_API_URL}v3.1/web/tournaments/${path}`, {
    params,
    headers: {
      Authorization: `Bearer ${config.MOBILE_SECRET_KEY_SEARCH_API}`,
      client_id: currentClientId(),
    },
  });

/** One page of a list of tournaments or matches. */
export const sportsListRequest = (path: string, params: QueryRecord) =>
  fetchBody(sportsList, sportsRequest(path, params));
