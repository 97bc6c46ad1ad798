import { analyticsTracker } from './analyticsTracker';

type Step = 'subscription_journey_started' | 'subscription_plan_selected';

/** Reports a step towards a subscription. AppsFlyer gets it under a name that includes the place. */
export function trackSubscriptionStep(
  step: Step,
  place: string,
  about: { eventLabel?: string; eventValue?: string; strimzo_id?: string } = {},
): void {
  analyticsTracker.track(step, { eventAction: `/${place}`, ...about });
  analyticsTracker.trackAppsFlyerEvents(`${step}_${place}`);
}
