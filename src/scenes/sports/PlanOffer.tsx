import { trackSubscriptionStep } from '@/analytics/subscriptionJourney';
import { openPlansForTitle, openUpgrade } from '@/components/plan/openPlan';
import { PlanOfferButton } from '@/components/title/watch/PlanOfferButton';
import { watchButtonStyles } from '@/components/title/watch/WatchButton';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import type { SportsRecord, SubscriptionPlan } from '@/constants/records';
import { useAppNavigation } from '@/utils/appNavigation';
import { getProviderNames } from '@/utils/title/showings';
import type { EventOffer } from './watchOffer';

type PlanOfferProps = { event: SportsRecord; kind: EventOffer; plans: SubscriptionPlan[] };

/** A button that leads to a plan with the event, or a placeholder while that is still unknown. */
export function PlanOffer({ event, kind, plans }: PlanOfferProps) {
  const navigation = useAppNavigation();
  if (kind === 'wait') return <SkeletonBlock wrapperStyle={watchButtonStyles.placeholder} />;
  if (kind === 'upgrade')
    return (
      <PlanOfferButton
        title="Upgrade the Plan to Watch"
        plans={plans}
        onPress={() => openUpgrade(navigation, event)}
      />
    );

  const subscribe = () => {
    trackSubscriptionStep('subscription_journey_started', 'sportsdetails', {
      eventLabel: `/${event.name ?? ''}/${getProviderNames(event)}`,
      eventValue: '',
      strimzo_id: event.strimzo_id ?? '',
    });
    openPlansForTitle(navigation, plans, event);
  };
  return <PlanOfferButton title="Subscribe to Watch" plans={plans} onPress={subscribe} />;
}
