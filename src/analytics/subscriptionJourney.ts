import { analyticsTracker } from './analyticsTracker';

type Step = 'subscription_journey_started' | 'subscription_plan_selected';

/** Reports a step towards a subscription, and where in the app it happened: for AppsFlyer, in the event's name. */
export function reportSubscriptionStep(
  step: Step,
  location: string,
  params: { eventLabel?: string; eventValue?: string; strimzo_id?: string } = {},
): void {
  analyticsTracker.track(step, { eventAction: `/${location}`, ...params });
  analyticsTracker.trackAppsFlyerEvents(`${step}_${location}`);
}
