import { reportSubscriptionStep } from '@/analytics/subscriptionJourney';
import { openPlanOrPlansForTitle, openUpgradesForTitle } from '@/components/plan/openPlan';
import { PlanOfferButton } from '@/components/title/watch/PlanOfferButton';
import { watchButtonStyles } from '@/components/title/watch/WatchButtonFrame';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import type { SportsRecord, SubscriptionPlan } from '@/constants/records';
import { useAppNavigation } from '@/utils/appNavigation';
import { joinServiceNames } from '@/utils/title/watchOptions';
import type { PlanOfferKind } from './sportsAccess';

type PlanOfferProps = { record: SportsRecord; offer: PlanOfferKind; plans: SubscriptionPlan[] };

/** The button to get a plan for a match or tournament, or a placeholder until it's clear which one the user needs. */
export function PlanOffer({ record, offer, plans }: PlanOfferProps) {
  const navigation = useAppNavigation();
  if (offer === 'placeholder') return <SkeletonBlock wrapperStyle={watchButtonStyles.placeholder} />;
  if (offer === 'upgrade')
    return (
      <PlanOfferButton
        title="Upgrade the Plan to Watch"
        plans={plans}
        onPress={() => openUpgradesForTitle(navigation, record)}
      />
    );

  const openPlans = () => {
    reportSubscriptionStep('subscription_journey_started', 'sportsdetails', {
      eventLabel: `/${record.name ?? ''}/${joinServiceNames(record)}`,
      eventValue: '',
      strimzo_id: record.strimzo_id ?? '',
    });
    openPlanOrPlansForTitle(navigation, plans, record);
  };
  return <PlanOfferButton title="Subscribe to Watch" plans={plans} onPress={openPlans} />;
}
