import { accountHeaders } from '@/account/accountHeaders';
import { plansIfKnown } from '@/account/plans/ownPlans';
import { constUrls } from '@/api/constUrls';
import { plainRequest, WAIT_FOR_MONEY } from '@/api/plainRequest';
import type { UserSubscription } from '@/constants/records';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { subscriptionIds } from './subscriptionIds';

const MOST_LOOKS = 3;
const PAUSE = 1000;

/** A server that has not found the subscription says "yes" as well, and goes on charging for it. */
async function goesOn(subscriptionId: string): Promise<boolean> {
  for (let looks = 1; ; looks += 1) {
    const plans = await plansIfKnown();
    const isLive = plans?.some((plan) => plan.subscription_id === subscriptionId && plan.status === 'live');
    if (!isLive || looks === MOST_LOOKS) return !!isLive;
    await new Promise((resolve) => setTimeout(resolve, PAUSE));
  }
}

/** Ends a subscription at the end of its term. Rejects when the server does not. */
export async function cancelPlan(plan: UserSubscription): Promise<void> {
  const state = store.getState();
  const ids = subscriptionIds(plan, state.plansReducer.mySubscriptionPlans[0]);
  if (!ids) throw new Error('Nobody can say which subscription to end');
  await plainRequest.delete(constUrls.cancelsubscription, {
    headers: {
      ...(await accountHeaders()),
      email: getUserData(state).emailId ?? '',
      productid: ids.product_id,
      subscriptionid: ids.subscription_id,
    },
    anyBody: true,
    timeout: WAIT_FOR_MONEY,
  });
  if (await goesOn(ids.subscription_id)) throw new Error('The subscription has not been ended');
}
