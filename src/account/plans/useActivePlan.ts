import { useCallback } from 'react';
import { useSelector } from 'react-redux';
import type { ProviderRecord, UserSubscription } from '@/constants/records';
import type { RootState } from '@/store/rootReducers';
import { findActivePlan, isServiceInActivePlans } from './planCoverage';

export const getActivePlan = ({ plansReducer }: RootState): UserSubscription | undefined =>
  findActivePlan(plansReducer.mySubscriptionPlans);

/** Whether the user had a plan when the phone last checked, and the current one hasn't loaded yet. */
export const hasUnloadedPlan = ({ plansReducer, userProfileReducer }: RootState): boolean =>
  plansReducer.mySubscriptionPlans.length === 0 && !!userProfileReducer.userInfo.isPremiumUser;

/**
 * Whether the user has a plan. Also true until a subscriber's plan has loaded, so that the app doesn't offer them
 * another one.
 */
export const hasActiveOrUnloadedPlan = (state: RootState): boolean =>
  !!getActivePlan(state) || hasUnloadedPlan(state);

export const useActivePlan = () => useSelector(getActivePlan);
export const useHasActiveOrUnloadedPlan = () => useSelector(hasActiveOrUnloadedPlan);

/** Returns a function that checks whether any of the user's active plans includes a service. */
export function useServiceCheck(): (service?: ProviderRecord) => boolean {
  const plans = useSelector(({ plansReducer }: RootState) => plansReducer.mySubscriptionPlans);
  return useCallback((service) => isServiceInActivePlans(plans, service), [plans]);
}
