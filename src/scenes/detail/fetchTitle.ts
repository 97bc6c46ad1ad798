import type { TitleRecord } from '@/constants/records';
import { dispatchRequest } from '@/store/dispatchRequest';
import { MINUTE } from '@/utils/dates';
import { getContentTypeFromParams, getSeoKey, type TitleParams } from './titleParams';

export type TitleDetailResponse = { movies?: TitleRecord[]; shows?: TitleRecord[] };

let latestPrefetch: { key: string; requestedAt: number; response: Promise<TitleDetailResponse> } | undefined;

/**
 * Prefetches the title whose link launched the app. Otherwise, the request would have to wait until the tabs underneath
 * the title's page have rendered, and compete with their requests on a slow connection.
 */
export function prefetchTitle(params: TitleParams): void {
  const response = fetchTitle(params);
  // The phone may not have been online yet, so let the page request the title again.
  response.catch((_error) => (latestPrefetch = undefined));
  latestPrefetch = { key: getSeoKey(params), requestedAt: Date.now(), response };
}

/**
 * Requests the title with this key, for a page that was opened with these parameters. Uses the prefetched title if it's
 * the same one.
 */
export function fetchTitle(params: TitleParams, key = getSeoKey(params)): Promise<TitleDetailResponse> {
  const prefetch = latestPrefetch;
  latestPrefetch = undefined;
  // Android can close the app's window before the page opens. If the user returns much later, the title is outdated.
  if (prefetch?.key === key && Date.now() - prefetch.requestedAt < MINUTE) return prefetch.response;
  const type =
    getContentTypeFromParams(params) === 'show'
      ? 'INITIATE_FETCH_SHOW_DETAIL'
      : 'INITIATE_FETCH_MOVIE_DETAIL';
  // `providerId` only applies to the title in the parameters, not to one with another key.
  const providerId = (key === getSeoKey(params) && params.providerId) || undefined;
  return dispatchRequest(type, { seoUrl: key, providerId });
}
