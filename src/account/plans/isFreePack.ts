import type { SubscriptionPlan, UserSubscription } from '@/constants/records';

const FREE_PACK = 'strimzo_one';

/** The plan that everybody can try once. Its price does not tell: a coupon can pay for a whole plan. */
export const isFreePack = (plan?: Pick<SubscriptionPlan & UserSubscription, 'free_plan' | 'plan_code'>) =>
  !!plan?.free_plan || plan?.plan_code === FREE_PACK;
