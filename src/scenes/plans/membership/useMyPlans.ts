import { useCallback, useState } from 'react';
import { useFocusEffect } from '@react-navigation/native';
import { refreshPlans, useUserPlans } from '@/account/plans/userPlans';
import { usePlansOnSale } from '@/account/plans/plansOnSale';
import {
  isServiceInActivePlans,
  findPlansToBuyForService,
  getPlanCoverage,
} from '@/account/plans/planCoverage';
import { findUpgrades, putPlansWithoutLossFirst } from '@/account/purchase/planExchange';
import { resumePendingPayment } from '@/account/purchase/purchase';
import { usePageParams } from '@/utils/appNavigation';

/** Returns the user's plans, reloaded each time the page gets focus, and plans that they can buy. */
export function useMyPlans() {
  const { movieOrShowData: title, partnerDetails: service } = usePageParams<'MySubscription'>();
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
      void resumePendingPayment();
    }, [refresh]),
  );

  // If the user went from a title to a service, offer plans for the service.
  const { isInUserPlan, plansToBuy } = service
    ? {
        isInUserPlan: isServiceInActivePlans(plans, service),
        plansToBuy: findPlansToBuyForService(service, plansOnSale, plans),
      }
    : getPlanCoverage(title ?? {}, plans, plansOnSale);
  const matchingPlans = isInUserPlan ? [] : putPlansWithoutLossFirst(plansToBuy, plans);
  const hasMatchingPlans = matchingPlans.length > 0;
  const criterion = service ? `with ${service.name}` : `that include ${title?.name}`;
  return {
    status: plans.length > 0 ? 'loaded' : refreshStatus,
    plans,
    /** Whether the offers include the title or service that the user came for. */
    hasMatchingOffers: hasMatchingPlans,
    /** What matching offers have in common, such as "with ZEE5", for the heading "Plans …". */
    offerCriterion: hasMatchingPlans ? criterion : undefined,
    /** The title or match that the user wants to watch, if any. */
    title,
    offers: hasMatchingPlans ? matchingPlans : findUpgrades(plansOnSale, plans),
    tryAgain: () => void refresh(),
  };
}
