import { useMemo } from 'react';
import { usePlansOnSale } from '@/account/plans/plansOnSale';
import {
  useActivePlan,
  useHasActiveOrLoadingPlan,
  useSubscribedServiceCheck,
} from '@/account/plans/useActivePlan';
import { openPlan, openUpgradesForService } from '@/components/plan/openPlan';
import { reportPlanChoice } from '@/components/plan/reportPlanChoice';
import type { ProviderRecord } from '@/constants/records';
import { useContextStore } from '@/context-store/StoreProvider';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { getPartnerOffer } from './partnerOffer';

/** Decides what a service's page offers the user: a plan, an upgrade or nothing. */
export function usePartnerOffer(partner: ProviderRecord, link?: string) {
  const navigation = useAppNavigation();
  const params = usePageParams<'ChannelPartnerDetails'>();
  const plansOnSale = usePlansOnSale();
  const activePlan = useActivePlan();
  const hasPlan = useHasActiveOrLoadingPlan();
  const hasService = useSubscribedServiceCheck();
  const areUpgradesOffered = useContextStore((state) => state.showUpgradeAd);
  const offer = useMemo(() => getPartnerOffer(plansOnSale, partner, link), [plansOnSale, partner, link]);

  // While the user's plan is loading, `hasPlan` is already true, but `activePlan` is undefined.
  const lacksService = !!offer && !!activePlan && !hasService(offer.service);
  return {
    visibleCard: hasPlan
      ? areUpgradesOffered && lacksService && ('upgrade' as const)
      : offer && ('offer' as const),
    showPlanPromo: !hasPlan,
    offer,
    openUpgrade: () => openUpgradesForService(navigation, offer?.service, params),
    openOffer: () => {
      if (!offer) return;
      reportPlanChoice(offer.plan, {
        journeyPage: 'providers_page',
        pageName: 'ChannelPartnerDetails',
        action: 'click',
        label: `${partner.name ?? ''}/${offer.plan.name ?? ''}`,
      });
      openPlan(navigation, offer.plan, params.movieOrShowData);
    },
  };
}
