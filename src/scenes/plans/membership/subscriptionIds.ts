import type { UserSubscription } from '@/constants/records';

export type SubscriptionIds = Required<Pick<UserSubscription, 'product_id' | 'subscription_id'>>;

/** The ids of this very plan. The user's current plan has them too, but only when it is the same one. */
export function subscriptionIds(
  plan: UserSubscription,
  current?: UserSubscription,
): SubscriptionIds | undefined {
  const isCurrent = !!plan.plan_code && plan.plan_code === current?.plan_code;
  const { product_id, subscription_id } = plan.subscription_id || !isCurrent ? plan : current;
  return product_id && subscription_id ? { product_id, subscription_id } : undefined;
}
