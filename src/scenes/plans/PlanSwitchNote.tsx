import { useEffect, useState } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { useIsFocused } from '@react-navigation/native';
import { currentClientId } from '@/account/currentUser';
import { useUserPlans } from '@/account/plans/userPlans';
import { planToWaitFor } from '@/account/plans/watching';
import { isLeftWithGuest } from '@/account/purchase/pendingPayments';
import { exchangeText } from '@/account/purchase/planExchange';
import { AppText } from '@/components/ui/text/AppText';
import type { SubscriptionPlan, UserSubscription } from '@/constants/records';
import { fallbackTo } from '@/utils/caughtErrors';

type PlanSwitchNoteProps = {
  plan: SubscriptionPlan;
  /** The user's current plan, which `plan` replaces. */
  currentPlan: UserSubscription;
  style: StyleProp<TextStyle>;
};

/** Tells users who have a plan what happens when they take another one. */
export function PlanSwitchNote({ plan, currentPlan, style }: PlanSwitchNoteProps) {
  const isPaid = useIsPaidAsGuest(plan);
  const before = planToWaitFor(plan, useUserPlans());
  // Without this wait, users would briefly read that they have to pay again.
  if (isPaid === undefined) return null;
  const text = isPaid
    ? `You’ve already bought ${plan.name} on this iPhone, so you don’t need to pay for it again.`
    : before
      ? `${plan.name} won’t start until your ${before.name} ends.`
      : exchangeText(currentPlan, plan);
  return <AppText text={text} style={style} />;
}

/**
 * Returns whether the user bought this plan as a guest, and their account goes on without it. Undefined until read from
 * storage.
 */
function useIsPaidAsGuest({ plan_code }: SubscriptionPlan): boolean | undefined {
  const [isPaid, setIsPaid] = useState<boolean>();
  const isInFront = useIsFocused();
  useEffect(() => {
    if (isInFront)
      void isLeftWithGuest(currentClientId(), plan_code).catch(fallbackTo(false)).then(setIsPaid);
  }, [isInFront, plan_code]);
  return isPaid;
}
