import { corvidApi } from '@/api/corvidApi';
import { getContextParamsForREAnalytics } from './analyticsParams';

/**
 * Reports a user action to the recommendation engine. Never rejects. `userId` is "" for guests. Most screens use
 * `logREAnalytics` from `recommendationEvents.ts`, which adds the user's ID.
 */
export const sendRecommendationEvent = (
  event: string,
  details: Record<string, unknown>,
  userId = '',
): Promise<unknown> =>
  corvidApi.logREAnalytics({ event, details, context: getContextParamsForREAnalytics(userId) });
