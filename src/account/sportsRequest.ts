import { getBodyOrThrow, plainRequest } from '@/api/plainRequest';
import { sportsResponse } from '@/constants/records';
import { config } from '@/platform/config';
import type { QueryParams } from '@/utils/buildUrl';
import { getCurrentClientId } from './currentUser';

/** Requests tournaments or matches. These requests need an app key of their own. */
export const sendSportsRequest = (path: string, params: QueryParams) =>
  plainRequest.get<unknown>(`${config.APP_API_URL}v3.1/web/tournaments/${path}`, {
    params,
    headers: {
      Authorization: `Bearer ${config.MOBILE_SECRET_KEY_SEARCH_API}`,
      client_id: getCurrentClientId(),
    },
  });

/** Fetches one page of a list of tournaments or matches. */
export const fetchSportsList = (path: string, params: QueryParams) =>
  getBodyOrThrow(sportsResponse, sendSportsRequest(path, params));
