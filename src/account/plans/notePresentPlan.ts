import { currentPlanExpired } from '@/store/actions/titles';
import { setuserHasPurchasedSubscription } from '@/store/actions/user';
import { store } from '@/store/store';
import { isLive } from './isLive';

/** Marks somebody who holds a plan as a customer, and tells whether the plan still runs. */
export function notePresentPlan(): void {
  const [plan] = store.getState().plansReducer.mySubscriptionPlans;
  if (!plan) return;
  store.dispatch(setuserHasPurchasedSubscription({ userHasPurchasedSubscription: true }));
  store.dispatch(currentPlanExpired(!isLive(plan)));
}
