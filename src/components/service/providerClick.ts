import { analyticsTracker } from '@/analytics/analyticsTracker';

export const PROVIDER_CLICK = 'provider_click';

/** Somebody has opened a streaming service. */
export const providerClickEvent = (eventAction: string, eventLabel: string, eventValue = '') =>
  analyticsTracker.track(PROVIDER_CLICK, {
    eventAction,
    eventLabel,
    eventValue,
  });
