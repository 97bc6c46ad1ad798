import { useState } from 'react';
import { useSelector } from 'react-redux';
import { mayHaveUnloadedPlans, loadMissingPlans } from '@/account/plans/userPlans';
import { loadMissingPlansOnSale } from '@/account/plans/plansOnSale';
import { usePlanCoverage } from '@/account/plans/usePlanCoverage';
import type { SportsRecord } from '@/constants/records';
import { useLoad } from '@/platform/useLoad';
import type { RootState } from '@/store/rootReducers';
import { getPlansOnSaleIfLoaded } from '@/store/selectors';
import type { EventAccess } from './watchOffer';

const NO_EVENT: SportsRecord = {};

/**
 * Returns how the user can watch the event, and re-renders when they buy a plan. `isUnknown` stays true until the event
 * has loaded, because the services on its card may be wrong.
 */
export function useEventAccess(event = NO_EVENT, isLoaded: boolean): EventAccess {
  const planCoverage = usePlanCoverage(event);
  const { state: plansOnSaleState } = useLoad(loadMissingPlansOnSale);
  // If the plans on sale fail to load, the page lists the event's services instead of waiting for the plans.
  const hasCheckedPlansOnSale = !!useSelector(getPlansOnSaleIfLoaded) || plansOnSaleState === 'failed';
  const [mayLackPlans] = useState(mayHaveUnloadedPlans);
  const { state: plansState } = useLoad(loadMissingPlans);
  const hasPlans = useSelector(({ plansReducer }: RootState) => plansReducer.mySubscriptionPlans.length > 0);
  const isUnknown = !isLoaded || (mayLackPlans && plansState !== 'loaded' && !hasPlans);
  return { ...planCoverage, isUnknown, isInNoPlan: hasCheckedPlansOnSale && !planCoverage.watchOption };
}
