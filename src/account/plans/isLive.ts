import type { UserSubscription } from '@/constants/records';

/** Whether a plan still opens something. One that has ended stays on the person's list. */
export const isLive = (plan?: UserSubscription): boolean => !!plan && plan.status !== 'cancelled';
