import { useState } from 'react';
import { useSelector } from 'react-redux';
import { mayHaveUnloadedPlans, loadMissingPlans } from '@/account/plans/userPlans';
import { loadMissingPlansOnSale } from '@/account/plans/planCatalogue';
import { useWaysToWatch } from '@/account/plans/useWaysToWatch';
import type { SportsRecord } from '@/constants/records';
import { useLoad } from '@/platform/useLoad';
import type { RootState } from '@/store/rootReducers';
import { getPlansOnSaleIfLoaded } from '@/store/selectors';
import type { EventAccess } from './watchOffer';

const NO_EVENT: SportsRecord = {};

/**
 * Returns how the user can watch the event, and updates it when they buy a plan. It is unknown until the event has
 * loaded, because the services on its card may be wrong.
 */
export function useEventAccess(event = NO_EVENT, isLoaded: boolean): EventAccess {
  const waysToWatch = useWaysToWatch(event);
  const { state: plansOnSaleState } = useLoad(loadMissingPlansOnSale);
  const hasCheckedPlansOnSale = !!useSelector(getPlansOnSaleIfLoaded) || plansOnSaleState === 'failed';
  const [mayLackPlans] = useState(mayHaveUnloadedPlans);
  const { state: plansState } = useLoad(loadMissingPlans);
  const hasPlans = useSelector(({ plansReducer }: RootState) => plansReducer.mySubscriptionPlans.length > 0);
  const isUnknown = !isLoaded || (mayLackPlans && plansState !== 'loaded' && !hasPlans);
  return { ...waysToWatch, isUnknown, isInNoPlan: hasCheckedPlansOnSale && !waysToWatch.watchOption };
}
