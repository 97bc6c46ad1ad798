import type { SubscriptionPlan, UserSubscription } from '@/constants/records';

const FREE_PACK_CODE = 'strimzo_one';

/** Whether this is the plan that every user can try once. Don't check the price: a coupon can make any plan free. */
export const isFreePack = (plan?: Pick<SubscriptionPlan & UserSubscription, 'free_plan' | 'plan_code'>) =>
  !!plan?.free_plan || plan?.plan_code === FREE_PACK_CODE;
