import type { UserSubscription } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { setSyncSubscriptionScreen, setuserHasPurchasedSubscription } from '@/store/actions/user';
import { store } from '@/store/store';
import { takeOverPlans } from './subscriptionService';

/** Home, Premium and the lists of services show what the user's plans open, so they load again. */
export function reloadForPlans(): void {
  dispatchBoth('UPDATE_HOME_SYNC_STATUS', true);
  actionDispatch('FETCH_CHANNELS_DATA_SUCCESS', []);
  store.dispatch(setSyncSubscriptionScreen(true));
}

/** The user has a new plan. */
export function welcomePlans(plans: UserSubscription[]): void {
  takeOverPlans(plans);
  actionDispatch('UPDATE_IS_USER_SUBSCRIBED', { showHeaderTag: true, isUserSubscribed: true });
  store.dispatch(setuserHasPurchasedSubscription({ userHasPurchasedSubscription: true }));
  reloadForPlans();
}
