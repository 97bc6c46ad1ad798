import { analyticsTracker } from './analyticsTracker';

type Step = 'subscription_journey_started' | 'subscription_plan_selected';

/** Reports a step on the way to a plan. AppsFlyer hears of it under a name that tells the place as well. */
export function trackSubscriptionStep(
  step: Step,
  place: string,
  about: { eventLabel?: string; eventValue?: string; strimzo_id?: string } = {},
): void {
  analyticsTracker.track(step, { eventAction: `/${place}`, ...about });
  analyticsTracker.trackAppsFlyerEvents(`${step}_${place}`);
}
