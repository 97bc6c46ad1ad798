import { isFreePack } from '@/account/plans/isFreePack';
import type { SubscriptionPlan, UserSubscription } from '@/constants/records';

/** Says what happens when a plan's term ends. */
export const getRenewalText = (plan: SubscriptionPlan | UserSubscription) =>
  isFreePack(plan) ? 'Ends automatically. No need to cancel.' : 'Renews until you cancel.';
