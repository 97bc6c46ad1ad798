import { useCallback } from 'react';
import { useSelector } from 'react-redux';
import type { ProviderRecord, UserSubscription } from '@/constants/records';
import type { RootState } from '@/store/rootReducers';
import { findActivePlan, isServiceInActivePlans } from './planCoverage';

export const getActivePlan = ({ plansReducer }: RootState): UserSubscription | undefined =>
  findActivePlan(plansReducer.mySubscriptionPlans);

/** Whether the user had a plan when the phone last checked, and their plans haven't loaded yet. */
export const isPlanStillLoading = ({ plansReducer, userProfileReducer }: RootState): boolean =>
  plansReducer.mySubscriptionPlans.length === 0 && !!userProfileReducer.userInfo.isPremiumUser;

/** Also true while a subscriber's plan is still loading, so that the app doesn't offer them another one. */
export const hasActiveOrLoadingPlan = (state: RootState): boolean =>
  !!getActivePlan(state) || isPlanStillLoading(state);

export const useActivePlan = () => useSelector(getActivePlan);
export const useHasActiveOrLoadingPlan = () => useSelector(hasActiveOrLoadingPlan);

/** Returns a function that checks whether any of the user's active plans includes a service. */
export function useSubscribedServiceCheck(): (service?: ProviderRecord) => boolean {
  const plans = useSelector(({ plansReducer }: RootState) => plansReducer.mySubscriptionPlans);
  return useCallback((service) => isServiceInActivePlans(plans, service), [plans]);
}
