import { useSelector } from 'react-redux';
import type { UserSubscription } from '@/constants/records';
import type { RootState } from '@/store/rootReducers';
import { goodPlan } from './watching';

/** The person's plan, while it is good. */
export const getGoodPlan = ({ plansReducer }: RootState): UserSubscription | undefined =>
  goodPlan(plansReducer.mySubscriptionPlans);

/** Whether they have one. Until the server has told which, what the phone has kept from the last time counts. */
export const hasGoodPlan = (state: RootState): boolean =>
  state.plansReducer.mySubscriptionPlans.length > 0
    ? !!getGoodPlan(state)
    : !!state.userProfileReducer.userInfo.isPremiumUser;

// The same for a component, which is drawn anew when it changes.
export const useGoodPlan = () => useSelector(getGoodPlan);
export const useHasGoodPlan = () => useSelector(hasGoodPlan);
