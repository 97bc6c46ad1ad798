import { getAccountHeaders } from '@/account/accountHeaders';
import { isAutoRenewing } from '@/account/plans/planStatus';
import { excludeFromPaidTime, waitForPlans, refreshPlans } from '@/account/plans/userPlans';
import { constUrls } from '@/api/constUrls';
import { httpRequest, LONG_TIMEOUT } from '@/api/httpRequest';
import type { UserSubscription } from '@/constants/records';
import { loadWithRetry } from '@/platform/retry';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { MINUTE, SECOND } from '@/utils/dates';

/** Even if the request fails, the server may have cancelled the plan. Check the plans for this long to find out. */
const TIMEOUT_AFTER_ERROR = 2 * SECOND;
/** How long to keep checking a plan that still renews, although the server has accepted the cancellation. */
const RECHECK_DURATION = 5 * MINUTE;

/**
 * `stillRenewing` means that the server has accepted the cancellation, but the plan still renews. The user probably
 * bought it from Apple, where only they can cancel it.
 */
type CancellationOutcome = 'cancelled' | 'stillRenewing';

async function cancelOnServer({
  product_id,
  subscription_id,
}: UserSubscription): Promise<CancellationOutcome> {
  if (!product_id || !subscription_id) throw new Error('The plan has no product ID or subscription ID');
  const headers = {
    ...(await getAccountHeaders()),
    email: getUserData(store.getState()).emailId ?? '',
    productid: product_id,
    subscriptionid: subscription_id,
  };
  const request = httpRequest.delete(constUrls.cancelsubscription, {
    headers,
    isContentOptional: true,
    timeout: LONG_TIMEOUT,
  });
  const requestError: unknown = await request.then(
    () => undefined,
    (error: unknown) => error,
  );
  // Trust the user's plans, not the response. The response may get lost, and if the server can't find the subscription,
  // it reports success, but keeps charging. After an error, the plan must still be in the list, because cancelled plans
  // stay there until their term ends.
  const isCancelled = (plans: UserSubscription[]) => {
    const matchingPlans = plans.filter((plan) => plan.subscription_id === subscription_id);
    return !matchingPlans.some(isAutoRenewing) && (matchingPlans.length > 0 || !requestError);
  };
  const plans = await waitForPlans(isCancelled, requestError ? TIMEOUT_AFTER_ERROR : undefined);
  const isConfirmed = !!plans && isCancelled(plans);
  if (requestError && !isConfirmed) throw requestError;
  if (plans && !isConfirmed) {
    // Keep checking, so that the pages update if the server was only slow.
    const deadline = Date.now() + RECHECK_DURATION;
    void loadWithRetry(
      async () => isCancelled((await refreshPlans()) ?? plans),
      () => Date.now() < deadline,
    );
    return 'stillRenewing';
  }
  // The server may refuse to list the plans because this was the user's last one. The app only accepts that if the user
  // has no paid time left, so stop counting the remaining days of this plan.
  if (!plans) excludeFromPaidTime(subscription_id);
  return 'cancelled';
}

let pendingCancellation: { id?: string; promise: Promise<CancellationOutcome> } | undefined;

/** Whether this plan's cancellation is still in progress. The user may have left the page and returned. */
export const isBeingCancelled = ({ subscription_id }: UserSubscription): boolean =>
  !!pendingCancellation && pendingCancellation.id === subscription_id;

/**
 * Cancels a plan, which then stays active until its term ends. Rejects if the cancellation fails. Concurrent calls for
 * the same plan share one request.
 */
export async function cancelPlan(plan: UserSubscription): Promise<CancellationOutcome> {
  if (!pendingCancellation || !isBeingCancelled(plan)) {
    const promise = cancelOnServer(plan).finally(() => {
      if (pendingCancellation?.promise === promise) pendingCancellation = undefined;
    });
    pendingCancellation = { id: plan.subscription_id, promise };
  }
  return pendingCancellation.promise;
}
