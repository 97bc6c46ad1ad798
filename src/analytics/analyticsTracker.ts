import * as appsFlyer from '@/platform/analytics/appsFlyer';
import * as firebaseAnalytics from '@/platform/analytics/firebaseAnalytics';
import * as moEngage from '@/platform/analytics/moEngage';
import { logSdkError } from '@/utils/caughtErrors';

type TrackingParams = {
  /** Defaults to the event's name. For MoEngage, it's always that name. */
  eventCategory?: string;
  /** What happened, or where. Usually a path, such as "/for_you". */
  eventAction?: string | number;
  eventLabel?: string;
  eventValue?: string | number;
  previous_page_data?: string;
  strimzo_id?: string;
  [name: string]: string | number | undefined;
};

/** User properties. A space (" ") clears the old value. A missing field keeps it. */
type AnalyticsUserProperties = { [Name in (typeof USER_PROPERTIES)[number]]?: string };

const USER_PROPERTIES = [
  'userType',
  'preferredLanguages',
  'preferredProviders',
  'user_unique_id',
  'userSubscriptionStatus',
  'userPlanSubscribed',
  'userSubscriptionAmount',
  'userSubscriptionSttDate',
  'userSubscriptionEndDate',
] as const;

const MOENGAGE_PARAMS = [
  'eventAction',
  'eventLabel',
  'eventValue',
  'previous_page_data',
  'strimzo_id',
] as const;

/** `track` doesn't send these to AppsFlyer. Some are reported there separately, often under a more specific name. */
const APPSFLYER_EXCLUDED_EVENTS = new Set([
  'subscription_payment_success',
  'user_exit_payments_page',
  'subscription_journey_started',
  'subscription_plan_selected',
  'free_youtube_title_click_more_than_1',
  'free_youtube_title_click_more_than_3',
  'free_youtube_title_click_more_than_5',
  'review_click_more_than_1',
  'review_click_more_than_3',
  'review_click_more_than_5',
  'article_click_more_than_1',
  'article_click_more_than_3',
  'article_click_more_than_5',
  'title_click_more_than_1',
  'title_click_more_than_3',
  'title_click_more_than_5',
  'subscription_otp_provided',
  'subscription_personal_info_provided',
  'subscription_payment_initiated',
  'payments_page_visited',
  'title_resume',
  'title_playback_failed',
  'video_playback_failed',
  'subscription_resend_otp_requested',
  'sso__resend_otp',
  'sso__generate_otp',
  'subscriptions_carousel',
  'home_carousel',
]);

// Firebase refuses longer names in a screen view.
const truncateName = (text: string) => text.slice(0, 100);

/** Reports user actions to the three analytics services. Calls never fail and needn't be awaited. */
export const analyticsTracker = {
  track(name: string, params: TrackingParams = {}): void {
    analyticsTracker.trackGAEvents(name, params);
    analyticsTracker.trackMoEngageEvents(name, params);
    if (!APPSFLYER_EXCLUDED_EVENTS.has(name)) analyticsTracker.trackAppsFlyerEvents(name, params);
  },

  trackGAEvents(name: string, params: TrackingParams = {}): void {
    firebaseAnalytics.logEvent(name, { eventCategory: name, ...params });
  },

  trackMoEngageEvents(name: string, params: TrackingParams = {}): void {
    moEngage.trackEvent(name, [
      ['eventCategory', name],
      ...MOENGAGE_PARAMS.map((key) => [key, params[key]] as const),
    ]);
  },

  trackAppsFlyerEvents(name: string, params: TrackingParams = {}): void {
    appsFlyer.logEvent(name, { eventCategory: name, ...params });
  },

  async screenView(screenName: string, screenClass = screenName): Promise<void> {
    try {
      await firebaseAnalytics.logScreenView({
        screen_name: truncateName(screenName),
        screen_class: truncateName(screenClass),
      });
      // MoEngage only gets the screen views that Firebase has accepted.
      moEngage.trackEvent('screen_view', [['screen', screenName]]);
    } catch (error) {
      logSdkError(error);
    }
  },

  setAnalyticsUserProperties(properties: AnalyticsUserProperties): void {
    USER_PROPERTIES.forEach((name) => {
      const value = properties[name];
      if (value === undefined) return;
      firebaseAnalytics.setUserProperty(name, value);
      moEngage.setUserAttribute(name, value);
    });
  },

  appsFlyerSetup: appsFlyer.start,
};
