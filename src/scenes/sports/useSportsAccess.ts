import { useState } from 'react';
import { useSelector } from 'react-redux';
import { mayHavePlansToLoad, loadPlansIfNeeded } from '@/account/plans/userPlans';
import { loadPlansOnSaleIfNeeded } from '@/account/plans/plansOnSale';
import { usePlanCoverage } from '@/account/plans/usePlanCoverage';
import type { SportsRecord } from '@/constants/records';
import { useLoad } from '@/platform/useLoad';
import type { RootState } from '@/store/rootReducers';
import { getPlansOnSaleIfLoaded } from '@/store/selectors';
import type { SportsAccess } from './sportsAccess';

const NO_RECORD: SportsRecord = {};

/**
 * Returns how the user can watch the match or tournament, and re-renders when they buy a plan. `isPending` stays true
 * until the full record has loaded, because the services in the card's data may be wrong.
 */
export function useSportsAccess({
  record = NO_RECORD,
  loadedRecord,
}: {
  record?: SportsRecord;
  loadedRecord?: SportsRecord;
}): SportsAccess {
  const planCoverage = usePlanCoverage(record);
  const { status: plansOnSaleStatus } = useLoad(loadPlansOnSaleIfNeeded);
  // If the plans on sale fail to load, the page lists the record's services instead of waiting for the plans.
  const hasCheckedPlansOnSale = !!useSelector(getPlansOnSaleIfLoaded) || plansOnSaleStatus === 'failed';
  const [mayHaveUnloadedPlans] = useState(mayHavePlansToLoad);
  const { status: userPlansStatus } = useLoad(loadPlansIfNeeded);
  const hasPlans = useSelector(({ plansReducer }: RootState) => plansReducer.mySubscriptionPlans.length > 0);
  const isPending = !loadedRecord || (mayHaveUnloadedPlans && userPlansStatus !== 'loaded' && !hasPlans);
  return {
    ...planCoverage,
    isPending,
    isNotInAnyPlan: hasCheckedPlansOnSale && !planCoverage.watchOption,
  };
}
