import { isSignedIn } from '@/account/currentUser';
import { showIfSignInExpired } from '@/account/loginRequired';
import { isLive } from '@/account/plans/isLive';
import { getUserPlans, takeOverPlans } from '@/account/plans/subscriptionService';
import { actions } from '@/context-store/actions';
import { actionDispatch, contextStore } from '@/context-store/contextStore';
import { connection } from '@/platform/network';
import { whenConnected } from '@/platform/whenConnected';
import { setuserHasPurchasedSubscription } from '@/store/actions/user';
import { store } from '@/store/store';

const OUTAGE_PAUSE = 60_000;

/** Asks at start what the user has paid for. An expired sign-in is told, and ended with the user's "OK". */
export async function syncSubscriptionStatus(endSession: () => void) {
  try {
    const plans = (await getUserPlans()).data.plans ?? [];
    const isUserSubscribed = isLive(plans[0]);
    const showHeaderTag = isUserSubscribed || !plans.length;
    takeOverPlans(plans);
    actionDispatch(actions.UPDATE_IS_USER_SUBSCRIBED, { showHeaderTag, isUserSubscribed });
    store.dispatch(setuserHasPurchasedSubscription({ userHasPurchasedSubscription: isUserSubscribed }));
  } catch (error) {
    const { isUserSubscribed: lastKnown } = contextStore.getState();
    actionDispatch(actions.UPDATE_IS_USER_SUBSCRIBED, { showHeaderTag: true, isUserSubscribed: lastKnown });
    if (await showIfSignInExpired(error, endSession)) return;
    // Otherwise somebody who has paid would be offered plans until the next start.
    const askAgain = () => void syncSubscriptionStatus(endSession);
    if (connection().type === 'none') whenConnected(askAgain);
    else if (isSignedIn()) setTimeout(askAgain, OUTAGE_PAUSE);
  }
}
