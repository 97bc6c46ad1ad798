import { getFormattedMovieId, getPreferenceDetails } from '@/analytics/analyticsParams';
import { sendRecommendationEvent } from '@/analytics/sendRecommendationEvent';
import type { TitleRecord } from '@/constants/records';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { getSignedInUserId } from './currentUser';

type Details = Record<string, unknown>;

const getPreferences = () => getPreferenceDetails(getOnboardingData(store.getState()));

/** Reports a user action to the recommendation engine, without waiting for the response. */
export const logREAnalytics = (event: string, details: Details): void =>
  void sendRecommendationEvent(event, details, getSignedInUserId());

export function reportEventWithPreferences(event: string, details: Details): void {
  logREAnalytics(event, { ...getPreferences(), ...details });
}

export const reportTitleEventToRecommender = (
  event: string,
  title: TitleRecord,
  pageName: string,
  details: Details = {},
) =>
  reportEventWithPreferences(event, {
    name: title.name,
    formatted_id: getFormattedMovieId(title),
    page_name: pageName,
    content_type: title.content_type,
    ...details,
  });
