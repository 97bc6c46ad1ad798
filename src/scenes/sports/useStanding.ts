import { useState } from 'react';
import { useSelector } from 'react-redux';
import { lacksPlans, loadMissingPlans } from '@/account/plans/ownPlans';
import { useWaysToWatch } from '@/account/plans/useWaysToWatch';
import type { SportsRecord } from '@/constants/records';
import { useLoad } from '@/platform/useLoad';
import type { RootState } from '@/store/rootReducers';
import type { Standing } from './watchOffer';

const NO_EVENT: SportsRecord = {};

/** How the person stands to the event, which changes when they come back from buying a plan. */
export function useStanding(event = NO_EVENT): Standing & { isOutOfPlans: boolean } {
  const ways = useWaysToWatch(event);
  const [isIncomplete] = useState(lacksPlans);
  const { state } = useLoad(loadMissingPlans);
  const hasPlans = useSelector(({ plansReducer }: RootState) => plansReducer.mySubscriptionPlans.length > 0);
  const isUnknown = isIncomplete && state !== 'there' && !hasPlans;
  const arePlansOnSaleKnown = useSelector(
    (store: RootState) => store.subscriptionPlanCarsuelDataReducer.loading === false,
  );
  return {
    ...ways,
    isUnknown,
    // Until they are known, it is taken for granted that one of them brings the event.
    isOutOfPlans:
      arePlansOnSaleKnown && !isUnknown && !!ways.showing && !ways.isInPlan && ways.plansToBuy.length === 0,
  };
}
