import { useSelector } from 'react-redux';
import type { RootState } from '@/store/rootReducers';
import { getPlansOnSaleIfLoaded } from '@/store/selectors';
import { isPlanAwaited } from './useActivePlan';
import {
  findWaysOnCard,
  findWaysToWatch,
  withAwaitedPlan,
  type Watchable,
  type WaysToWatch,
} from './watching';

/** How the current user can watch a title, match or tournament. */
export const useWaysToWatch = (watchable: Watchable) => useWays(watchable, findWaysToWatch);
export const useWaysOnCard = (title: Watchable) => useWays(title, findWaysOnCard);

function useWays(watchable: Watchable, findWays: typeof findWaysToWatch): WaysToWatch {
  const plans = useSelector((state: RootState) => state.plansReducer.mySubscriptionPlans);
  const ways = findWays(watchable, plans, useSelector(getPlansOnSaleIfLoaded));
  return useSelector(isPlanAwaited) ? withAwaitedPlan(ways) : ways;
}
