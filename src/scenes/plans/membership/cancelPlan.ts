import { accountHeaders } from '@/account/accountHeaders';
import { isAutoRenewing } from '@/account/plans/planStatus';
import { applyCancellation, waitForPlans, refreshPlans } from '@/account/plans/userPlans';
import { constUrls } from '@/api/constUrls';
import { plainRequest, PAYMENT_TIMEOUT } from '@/api/plainRequest';
import type { UserSubscription } from '@/constants/records';
import { loadWithRetry } from '@/platform/retry';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { MINUTE, SECOND } from '@/utils/dates';

/** A server that refuses may still have ended the subscription. Watch the plans for this long to find out. */
const WAIT_AFTER_REFUSAL = 2 * SECOND;
const CANCELLATION_TIMEOUT = 5 * MINUTE;

/** `leftToApple` if the server has agreed, but the subscription continues. Then only the user can end it. */
type Cancellation = 'ended' | 'leftToApple';

async function end({ product_id, subscription_id }: UserSubscription): Promise<Cancellation> {
  if (!product_id || !subscription_id) throw new Error('Nobody can say which subscription to end');
  const headers = {
    ...(await accountHeaders()),
    email: getUserData(store.getState()).emailId ?? '',
    productid: product_id,
    subscriptionid: subscription_id,
  };
  const request = plainRequest.delete(constUrls.cancelsubscription, {
    headers,
    anyBody: true,
    timeout: PAYMENT_TIMEOUT,
  });
  const refusal: unknown = await request.then(
    () => undefined,
    (error: unknown) => error,
  );
  // Trust the plans, not the answer, which may have been lost. A server that can't find the subscription also agrees,
  // and keeps charging. After a refusal, a missing plan proves nothing: a cancelled plan would run to the end of its
  // term.
  const hasEnded = (plans: UserSubscription[]) => {
    const own = plans.filter((plan) => plan.subscription_id === subscription_id);
    return !own.some(isAutoRenewing) && (own.length > 0 || !refusal);
  };
  const plans = await waitForPlans(hasEnded, refusal ? WAIT_AFTER_REFUSAL : undefined);
  const isOn = plans && !hasEnded(plans);
  if (isOn && !refusal) {
    // If the server books it later, the pages update. Apple's subscriptions continue.
    const latest = Date.now() + CANCELLATION_TIMEOUT;
    void loadWithRetry(
      async () => hasEnded((await refreshPlans()) ?? plans),
      () => Date.now() < latest,
    );
    return 'leftToApple';
  }
  if (isOn ?? refusal) throw refusal;
  if (!plans) applyCancellation(subscription_id);
  return 'ended';
}

let pendingCancellation: { id?: string; ending: Promise<Cancellation> } | undefined;

/** Whether the cancellation is still in flight. The user may have gone back meanwhile. */
export const isBeingCancelled = ({ subscription_id }: UserSubscription): boolean =>
  !!pendingCancellation && pendingCancellation.id === subscription_id;

/** Cancels a subscription at the end of its term. Rejects if the server doesn't. Concurrent calls share one request. */
export async function cancelPlan(plan: UserSubscription): Promise<Cancellation> {
  if (!pendingCancellation || !isBeingCancelled(plan)) {
    const ending = end(plan).finally(() => {
      if (pendingCancellation?.ending === ending) pendingCancellation = undefined;
    });
    pendingCancellation = { id: plan.subscription_id, ending };
  }
  return pendingCancellation.ending;
}
