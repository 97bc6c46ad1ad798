import { useSelector } from 'react-redux';
import type { RootState } from '@/store/rootReducers';
import { getPlansOnSaleIfLoaded } from '@/store/selectors';
import { isPlanAwaited } from './useActivePlan';
import { waysOnCard, waysToWatch, withAwaitedPlan, type Watchable, type WaysToWatch } from './watching';

/** How the current user can watch a title, match or tournament. */
export const useWaysToWatch = (watchable: Watchable) => useWays(watchable, waysToWatch);
export const useWaysOnCard = (title: Watchable) => useWays(title, waysOnCard);

function useWays(watchable: Watchable, waysOf: typeof waysToWatch): WaysToWatch {
  const plans = useSelector((state: RootState) => state.plansReducer.mySubscriptionPlans);
  const ways = waysOf(watchable, plans, useSelector(getPlansOnSaleIfLoaded));
  return useSelector(isPlanAwaited) ? withAwaitedPlan(ways) : ways;
}
