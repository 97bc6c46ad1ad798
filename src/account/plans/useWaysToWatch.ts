import { useSelector } from 'react-redux';
import type { SportsRecord } from '@/constants/records';
import type { RootState } from '@/store/rootReducers';
import { getKnownPlansOnSale } from '@/store/selectors';
import { isPlanAwaited } from './useGoodPlan';
import { waysToWatch, type WaysToWatch } from './watching';

/**
 * With which service and plan the person on this phone watches a title, match or tournament. Until the server has told
 * which plan they have, it is taken to play everything that plans play.
 */
export function useWaysToWatch(event: SportsRecord): WaysToWatch {
  const plans = useSelector((state: RootState) => state.plansReducer.mySubscriptionPlans);
  const ways = waysToWatch(event, plans, useSelector(getKnownPlansOnSale));
  const isAssumed = useSelector(isPlanAwaited) && !!ways.showing;
  return isAssumed ? { ...ways, isInPlan: true, isOutOfPlans: false } : ways;
}
