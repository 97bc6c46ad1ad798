import { isFreePack } from '@/account/plans/isFreePack';

/** What becomes of a plan when its term is over. */
export const renewalRule = (plan: Parameters<typeof isFreePack>[0]) =>
  isFreePack(plan) ? 'Ends by itself. No need to cancel.' : 'Renews until you cancel.';
