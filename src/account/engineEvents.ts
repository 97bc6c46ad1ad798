import { getFormattedMovieId, preferenceDetails } from '@/analytics/analyticsParams';
import { sendEngineEvent } from '@/analytics/sendEngineEvent';
import type { TitleRecord } from '@/constants/records';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { signedInUserId } from './currentUser';

type Details = Record<string, unknown>;

const preferences = () => preferenceDetails(getOnboardingData(store.getState()));

/** Tells the recommendation engine what the person did. Nobody waits for the answer. */
export const logREAnalytics = (event: string, details: Details): void =>
  void sendEngineEvent(event, details, signedInUserId());

/** The same, with what the person prefers. */
export function logEngineEvent(event: string, details: Details): void {
  logREAnalytics(event, { ...preferences(), ...details });
}

/** The same again, for something done to a title. `pageName` is the route on which it happened. */
export const logTitleEvent = (event: string, title: TitleRecord, pageName: string, details: Details = {}) =>
  logEngineEvent(event, {
    name: title.name,
    formatted_id: getFormattedMovieId(title),
    page_name: pageName,
    content_type: title.content_type,
    ...details,
  });
