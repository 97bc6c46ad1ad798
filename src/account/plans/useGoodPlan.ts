import { useCallback } from 'react';
import { useSelector } from 'react-redux';
import type { ProviderRecord, UserSubscription } from '@/constants/records';
import type { RootState } from '@/store/rootReducers';
import { goodPlan, hasService } from './watching';

/** The person's plan, while it is good. */
export const getGoodPlan = ({ plansReducer }: RootState): UserSubscription | undefined =>
  goodPlan(plansReducer.mySubscriptionPlans);

/** They had one when the phone heard of it last, and the server has not told yet which it is now. */
export const isPlanAwaited = ({ plansReducer, userProfileReducer }: RootState): boolean =>
  plansReducer.mySubscriptionPlans.length === 0 && !!userProfileReducer.userInfo.isPremiumUser;

/** Whether they have one. Nobody is offered a plan who has one, so this also counts the one that is awaited. */
export const hasGoodPlan = (state: RootState): boolean => !!getGoodPlan(state) || isPlanAwaited(state);

// The same for a component, which is drawn anew when it changes.
export const useGoodPlan = () => useSelector(getGoodPlan);
export const useHasGoodPlan = () => useSelector(hasGoodPlan);

/** Says of a service whether one of the person's good plans brings it. */
export function useHasService(): (service?: ProviderRecord) => boolean {
  const plans = useSelector(({ plansReducer }: RootState) => plansReducer.mySubscriptionPlans);
  return useCallback((service) => hasService(plans, service), [plans]);
}
