import { useSelector } from 'react-redux';
import type { RootState } from '@/store/rootReducers';
import { getPlansOnSaleIfLoaded } from '@/store/selectors';
import { isPlanAwaited } from './useActivePlan';
import {
  findCardPlanCoverage,
  findPlanCoverage,
  withAwaitedPlan,
  type Watchable,
  type PlanCoverage,
} from './planCoverage';

/** How the current user can watch a title, match or tournament. */
export const usePlanCoverage = (watchable: Watchable) => useCoverage(watchable, findPlanCoverage);
export const useCardPlanCoverage = (title: Watchable) => useCoverage(title, findCardPlanCoverage);

function useCoverage(watchable: Watchable, findCoverage: typeof findPlanCoverage): PlanCoverage {
  const plans = useSelector((state: RootState) => state.plansReducer.mySubscriptionPlans);
  const coverage = findCoverage(watchable, plans, useSelector(getPlansOnSaleIfLoaded));
  return useSelector(isPlanAwaited) ? withAwaitedPlan(coverage) : coverage;
}
