import { getBodyOrThrow, httpRequest } from '@/api/httpRequest';
import { sportsResponse } from '@/constants/records';
import { config } from '@/platform/config';
import type { QueryParams } from '@/utils/buildUrl';
import { getCurrentClientId } from './currentUser';

/** Requests tournaments or matches, which require the search API's key. */
export const sendSportsRequest = (path: string, params: QueryParams) =>
  httpRequest.get<unknown>(`${config.APP_API_URL}v3.1/web/tournaments/${path}`, {
    params,
    headers: {
      Authorization: `Bearer ${config.MOBILE_SECRET_KEY_SEARCH_API}`,
      client_id: getCurrentClientId(),
    },
  });

export const fetchSportsList = (path: string, params: QueryParams) =>
  getBodyOrThrow(sportsResponse, sendSportsRequest(path, params));
