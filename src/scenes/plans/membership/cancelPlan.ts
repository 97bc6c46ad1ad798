import { accountHeaders } from '@/account/accountHeaders';
import { isRenewed } from '@/account/plans/isLive';
import { believeEndOf, plansOnceBooked, refreshPlans } from '@/account/plans/ownPlans';
import { constUrls } from '@/api/constUrls';
import { plainRequest, WAIT_FOR_MONEY } from '@/api/plainRequest';
import type { UserSubscription } from '@/constants/records';
import { bringInTime } from '@/platform/askAgain';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { MINUTE, SECOND } from '@/utils/dates';

/** The refusal can come from a server that has ended it all the same. */
const WAIT_AFTER_REFUSAL = 2 * SECOND;
const LATEST_BOOKING = 5 * MINUTE;

/** `leftToApple` when the server has agreed, and yet the subscription goes on: only the person can end it then. */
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
    timeout: WAIT_FOR_MONEY,
  });
  const refusal: unknown = await request.then(
    () => undefined,
    (error: unknown) => error,
  );
  // The answer can have been lost. And a server that has not found the subscription says "yes" as well, and goes on
  // charging for it. After a refusal, a plan that is missing says nothing: it runs to the end of its term.
  const hasEnded = (plans: UserSubscription[]) => {
    const own = plans.filter((plan) => plan.subscription_id === subscription_id);
    return !own.some(isRenewed) && (own.length > 0 || !refusal);
  };
  const plans = await plansOnceBooked(hasEnded, refusal ? WAIT_AFTER_REFUSAL : undefined);
  const isOn = plans && !hasEnded(plans);
  if (isOn && !refusal) {
    // Should it be booked later still, the pages follow. Apple's goes on.
    const latest = Date.now() + LATEST_BOOKING;
    void bringInTime(
      async () => hasEnded((await refreshPlans()) ?? plans),
      () => Date.now() < latest,
    );
    return 'leftToApple';
  }
  if (isOn ?? refusal) throw refusal;
  if (!plans) believeEndOf(subscription_id);
  return 'ended';
}

let underWay: { id?: string; ending: Promise<Cancellation> } | undefined;

/** Whether somebody has gone back while it was ended. */
export const isBeingCancelled = ({ subscription_id }: UserSubscription): boolean =>
  !!underWay && underWay.id === subscription_id;

/** Ends a subscription at the end of its term. Rejects when the server does not. It is not asked twice at a time. */
export async function cancelPlan(plan: UserSubscription): Promise<Cancellation> {
  if (!underWay || !isBeingCancelled(plan)) {
    const ending = end(plan).finally(() => {
      if (underWay?.ending === ending) underWay = undefined;
    });
    underWay = { id: plan.subscription_id, ending };
  }
  return underWay.ending;
}
