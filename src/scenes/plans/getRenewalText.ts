import { isFreePack } from '@/account/plans/isFreePack';

/** Says what happens when a plan's term ends. */
export const getRenewalText = (plan: Parameters<typeof isFreePack>[0]) =>
  isFreePack(plan) ? 'Ends automatically. No need to cancel.' : 'Renews until you cancel.';
