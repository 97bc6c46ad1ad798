import { accountHeaders } from '@/account/accountHeaders';
import { constUrls } from '@/api/constUrls';
import { plainRequest, WAIT_FOR_MONEY } from '@/api/plainRequest';
import type { UserSubscription } from '@/constants/records';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { subscriptionIds } from './subscriptionIds';

/** Ends a subscription at the end of its term. Rejects when the server does not. */
export async function cancelPlan(plan: UserSubscription): Promise<void> {
  const state = store.getState();
  const ids = subscriptionIds(plan, state.plansReducer.mySubscriptionPlans[0]);
  if (!ids) throw new Error('Nobody can say which subscription to end');
  const { emailId, userId } = getUserData(state);
  await plainRequest.delete(constUrls.cancelsubscription, {
    headers: {
      ...(await accountHeaders(userId)),
      email: emailId ?? '',
      productid: ids.product_id,
      subscriptionid: ids.subscription_id,
    },
    anyBody: true,
    timeout: WAIT_FOR_MONEY,
  });
}
