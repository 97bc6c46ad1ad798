import { isFreePack } from '@/account/plans/isFreePack';
import type { SubscriptionPlan, UserSubscription } from '@/constants/records';

export const getRenewalText = (plan: SubscriptionPlan | UserSubscription) =>
  isFreePack(plan) ? 'Ends automatically. No need to cancel.' : 'Renews until you cancel.';
