import { reportSubscriptionStep } from '@/analytics/subscriptionJourney';
import { openOnlyPlanOrList, openUpgrade } from '@/components/plan/openPlan';
import { PlanOfferButton } from '@/components/title/watch/PlanOfferButton';
import { watchButtonStyles } from '@/components/title/watch/WatchButton';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import type { SportsRecord, SubscriptionPlan } from '@/constants/records';
import { useAppNavigation } from '@/utils/appNavigation';
import { getProviderNames } from '@/utils/title/watchOptions';
import type { EventOffer } from './watchOffer';

type PlanOfferProps = { event: SportsRecord; offer: EventOffer; plans: SubscriptionPlan[] };

/** The button to get a plan that includes the event, or a placeholder until it's clear which button the user needs. */
export function PlanOffer({ event, offer, plans }: PlanOfferProps) {
  const navigation = useAppNavigation();
  if (offer === 'wait') return <SkeletonBlock wrapperStyle={watchButtonStyles.placeholder} />;
  if (offer === 'upgrade')
    return (
      <PlanOfferButton
        title="Upgrade the Plan to Watch"
        plans={plans}
        onPress={() => openUpgrade(navigation, event)}
      />
    );

  const openPlans = () => {
    reportSubscriptionStep('subscription_journey_started', 'sportsdetails', {
      eventLabel: `/${event.name ?? ''}/${getProviderNames(event)}`,
      eventValue: '',
      strimzo_id: event.strimzo_id ?? '',
    });
    openOnlyPlanOrList(navigation, plans, event);
  };
  return <PlanOfferButton title="Subscribe to Watch" plans={plans} onPress={openPlans} />;
}
