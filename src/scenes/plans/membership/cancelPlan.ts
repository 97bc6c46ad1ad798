import { accountHeaders } from '@/account/accountHeaders';
import { plansIfKnown } from '@/account/plans/ownPlans';
import { constUrls } from '@/api/constUrls';
import { plainRequest, WAIT_FOR_MONEY } from '@/api/plainRequest';
import type { UserSubscription } from '@/constants/records';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { subscriptionIds, type SubscriptionIds } from './subscriptionIds';

const MOST_LOOKS = 3;
const PAUSE = 1000;

/** Whether the subscription is still renewed; nothing when the server cannot be asked. */
async function goesOn(subscriptionId: string): Promise<boolean | undefined> {
  for (let looks = 1; ; looks += 1) {
    const plans = await plansIfKnown();
    const isLive = plans?.some((plan) => plan.subscription_id === subscriptionId && plan.status === 'live');
    if (!isLive || looks === MOST_LOOKS) return isLive;
    await new Promise((resolve) => setTimeout(resolve, PAUSE));
  }
}

/** `leftToApple` when the server has agreed, and yet the subscription goes on: only the person can end it then. */
type Cancellation = 'ended' | 'leftToApple';

async function end({ product_id, subscription_id }: SubscriptionIds): Promise<Cancellation> {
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
  // charging for it.
  const isOn = await goesOn(subscription_id);
  if (isOn && !refusal) return 'leftToApple';
  if (isOn ?? refusal) throw refusal;
  return 'ended';
}

let underWay: { id: string; ending: Promise<Cancellation> } | undefined;

const idsOf = (plan: UserSubscription) =>
  subscriptionIds(plan, store.getState().plansReducer.mySubscriptionPlans[0]);

/** Whether somebody has gone back while it was ended. */
export const isBeingCancelled = (plan: UserSubscription): boolean =>
  !!underWay && underWay.id === idsOf(plan)?.subscription_id;

/** Ends a subscription at the end of its term. Rejects when the server does not. It is not asked twice at a time. */
export async function cancelPlan(plan: UserSubscription): Promise<Cancellation> {
  const ids = idsOf(plan);
  if (!ids) throw new Error('Nobody can say which subscription to end');
  if (underWay?.id !== ids.subscription_id) {
    const ending = end(ids).finally(() => {
      if (underWay?.ending === ending) underWay = undefined;
    });
    underWay = { id: ids.subscription_id, ending };
  }
  return underWay.ending;
}
