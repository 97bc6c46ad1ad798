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
 * Returns how the user can watch the event. This changes when they return from buying a plan. It is unknown until the
 * event has loaded, because its card may be wrong about the services.
 */
export function useEventAccess(event = NO_EVENT, isLoaded: boolean): EventAccess {
  const ways = useWaysToWatch(event);
  const { state: onSale } = useLoad(loadMissingPlansOnSale);
  const isOnSaleKnown = !!useSelector(getPlansOnSaleIfLoaded) || onSale === 'missing';
  const [isIncomplete] = useState(mayHaveUnloadedPlans);
  const { state } = useLoad(loadMissingPlans);
  const hasPlans = useSelector(({ plansReducer }: RootState) => plansReducer.mySubscriptionPlans.length > 0);
  const isUnknown = !isLoaded || (isIncomplete && state !== 'there' && !hasPlans);
  return { ...ways, isUnknown, isInNoPlan: isOnSaleKnown && !ways.showing };
}
