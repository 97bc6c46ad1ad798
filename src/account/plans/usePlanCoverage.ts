import { useSelector } from 'react-redux';
import type { RootState } from '@/store/rootReducers';
import { getPlansOnSaleIfLoaded } from '@/store/selectors';
import { isPlanStillLoading } from './useActivePlan';
import {
  getCardPlanCoverage,
  getPlanCoverage,
  assumeCoveredByUserPlan,
  type Watchable,
  type PlanCoverage,
} from './planCoverage';

export const usePlanCoverage = (watchable: Watchable) => useCoverage(watchable, getPlanCoverage);
export const useCardPlanCoverage = (title: Watchable) => useCoverage(title, getCardPlanCoverage);

function useCoverage(watchable: Watchable, getCoverage: typeof getPlanCoverage): PlanCoverage {
  const plans = useSelector((state: RootState) => state.plansReducer.mySubscriptionPlans);
  const coverage = getCoverage(watchable, plans, useSelector(getPlansOnSaleIfLoaded));
  return useSelector(isPlanStillLoading) ? assumeCoveredByUserPlan(coverage) : coverage;
}
