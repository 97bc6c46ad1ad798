import { useCallback, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { refreshPlans, useUserPlans } from '@/account/plans/userPlans';
import { usePlansOnSale } from '@/account/plans/plansOnSale';
import {
  isServiceInActivePlans,
  findPlansToBuyForService,
  getPlanCoverage,
} from '@/account/plans/planCoverage';
import { findUpgrades, preferPlansThatKeepServices } from '@/account/purchase/planSwitch';
import { settleOlderPayment } from '@/account/purchase/purchase';
import { usePageParams } from '@/utils/appNavigation';

/** Returns the user's plans, reloaded each time the page gets focus, and plans that they can buy. */
export function useMyPlans() {
  const { movieOrShowData: titleToWatch, partnerDetails: service } = usePageParams<'MySubscription'>();
  const plansOnSale = usePlansOnSale();
  const plans = useUserPlans();
  const [refreshStatus, setRefreshStatus] = useState<'loading' | 'loaded' | 'failed'>('loading');

  const refresh = useCallback(async () => {
    setRefreshStatus('loading');
    setRefreshStatus((await refreshPlans()) ? 'loaded' : 'failed');
  }, []);
  useFocusEffect(
    useCallback(() => {
      void refresh();
      void settleOlderPayment();
    }, [refresh]),
  );

  // If the user went from a title to a service, offer plans for the service.
  const { isInUserPlan, plansToBuy } = service
    ? {
        isInUserPlan: isServiceInActivePlans(plans, service),
        plansToBuy: findPlansToBuyForService(service, plansOnSale, plans),
      }
    : getPlanCoverage(titleToWatch ?? {}, plans, plansOnSale);
  const matchingOffers = isInUserPlan ? [] : preferPlansThatKeepServices(plansToBuy, plans);
  const hasMatchingOffers = matchingOffers.length > 0;
  const heading = service ? `Plans with ${service.name}` : `Plans that include ${titleToWatch?.name}`;
  return {
    status: plans.length > 0 ? 'loaded' : refreshStatus,
    plans,
    /** Whether the offers include the title or service that the user came for. */
    hasMatchingOffers,
    matchingOffersHeading: hasMatchingOffers ? heading : undefined,
    titleToWatch,
    offers: hasMatchingOffers ? matchingOffers : findUpgrades(plansOnSale, plans),
    tryAgain: () => void refresh(),
  };
}
