import { setMySubscriptionPlans, setPremiumUser } from '@/store/actions/user';
import { store } from '@/store/store';
import { isSignedIn, storedUserInfo } from '../currentUser';
import { isLive } from './isLive';
import { getUserPlans } from './subscriptionService';

/** An account that a purchase in the app store has made. */
export const isGuestAccount = (): boolean => Number(storedUserInfo().isUserDummy) === 1;

/** Whether the person may hold plans that the app does not know of. */
export const lacksPlans = (): boolean =>
  (isSignedIn() || isGuestAccount()) && store.getState().plansReducer.mySubscriptionPlans.length === 0;

/** Somebody who has opened the app by a link may be on a page before their plans are there. */
export async function loadMissingPlans(): Promise<void> {
  if (!lacksPlans()) return;
  try {
    const { plans = [] } = (await getUserPlans()).data;
    if (plans.length === 0) return;
    store.dispatch(setMySubscriptionPlans(plans));
    store.dispatch(setPremiumUser({ isPremiumUser: isLive(plans[0]) }));
  } catch {
    // They are offered a plan, like everybody without one.
  }
}
