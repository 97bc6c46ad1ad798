import { corvidApi } from '@/api/corvidApi';
import { getContextParamsForREAnalytics } from './analyticsParams';

/**
 * Tells the recommendation engine what somebody did. Nobody waits for the answer; a guest has the user id "". Screens
 * use `logREAnalytics`, which knows the user.
 */
export function sendEngineEvent(event: string, details: Record<string, unknown>, userId = ''): void {
  void corvidApi.logREAnalytics({ event, details, context: getContextParamsForREAnalytics(userId) });
}
