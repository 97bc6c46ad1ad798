import { corvidApi } from '@/api/corvidApi';
import { getContextParamsForREAnalytics } from './analyticsParams';

/**
 * Tells the recommendation engine what somebody did; a guest has the user id "". It never fails. Screens use
 * `logREAnalytics`, which knows the user.
 */
export const sendEngineEvent = (
  event: string,
  details: Record<string, unknown>,
  userId = '',
): Promise<unknown> =>
  corvidApi.logREAnalytics({ event, details, context: getContextParamsForREAnalytics(userId) });
