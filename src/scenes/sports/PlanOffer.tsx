import { useSelector } from 'react-redux';
import { usePlansOnSale } from '@/account/plans/planCatalogue';
import { planOffer } from '@/account/plans/planOffer';
import { trackSubscriptionStep } from '@/analytics/subscriptionJourney';
import { openPlan } from '@/components/plan/openPlan';
import { PlanOfferButton } from '@/components/title/watch/PlanOfferButton';
import { watchButtonStyles } from '@/components/title/watch/WatchButton';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import type { SportsRecord } from '@/constants/records';
import type { RootState } from '@/store/rootReducers';
import { useAppNavigation } from '@/utils/appNavigation';
import { providerNames } from '@/utils/title/titleOffers';
import type { SportsPage } from './sportsPages';

type PlanOfferProps = { page: SportsPage; event: SportsRecord; kind: 'subscribe' | 'upgrade' | 'wait' };

/** Whether a plan on sale brings the event. It is taken for granted until the plans are known. */
export function useIsOnSale(page: SportsPage, event?: SportsRecord): boolean {
  const catalogue = usePlansOnSale();
  const areKnown = useSelector(
    (state: RootState) => state.subscriptionPlanCarsuelDataReducer.loading === false,
  );
  return !areKnown || !event || planOffer(page.offerOf(event)?.provider?.name, catalogue).plans.length > 0;
}

/** The way to a plan with the partner that shows the event, or the place for what is still to come there. */
export function PlanOffer({ page, event, kind }: PlanOfferProps) {
  const navigation = useAppNavigation();
  const catalogue = usePlansOnSale();
  const offer = planOffer(page.offerOf(event)?.provider?.name, catalogue);
  if (kind === 'wait') return <SkeletonBlock wrapperStyle={watchButtonStyles.placeholder} />;
  if (kind === 'upgrade')
    return (
      <PlanOfferButton
        title="Upgrade the Plan to Watch"
        offer={offer}
        onPress={() => navigation.navigate('MySubscription')}
      />
    );

  const subscribe = () => {
    trackSubscriptionStep('subscription_journey_started', 'sportsdetails', {
      eventLabel: `/${event.name ?? ''}/${providerNames(event)}`,
      eventValue: '',
      strimzo_id: event.strimzo_id ?? '',
    });
    openPlan(navigation, offer.cheapest);
  };
  return <PlanOfferButton title="Subscribe to Watch" offer={offer} onPress={subscribe} />;
}
