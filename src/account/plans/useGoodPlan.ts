import { useSelector } from 'react-redux';
import type { UserSubscription } from '@/constants/records';
import type { RootState } from '@/store/rootReducers';
import { goodPlan } from './watching';

/** The person's plan, while it is good. */
export const getGoodPlan = (state: RootState): UserSubscription | undefined =>
  goodPlan(state.plansReducer.mySubscriptionPlans);

/** The same for a component, which is drawn anew when it changes. */
export const useGoodPlan = (): UserSubscription | undefined => useSelector(getGoodPlan);
