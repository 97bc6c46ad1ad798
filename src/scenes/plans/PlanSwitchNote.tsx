import { useEffect, useState } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { useIsFocused } from '@react-navigation/native';
import { getCurrentClientId } from '@/account/currentUser';
import { useUserPlans } from '@/account/plans/userPlans';
import { findPlanToWaitFor } from '@/account/plans/planCoverage';
import { checkIfPlanStayedOnGuestAccount } from '@/account/purchase/pendingPayments';
import { getPlanSwitchText } from '@/account/purchase/planSwitch';
import { AppText } from '@/components/ui/text/AppText';
import type { SubscriptionPlan, UserSubscription } from '@/constants/records';
import { fallbackTo } from '@/utils/caughtErrors';

type PlanSwitchNoteProps = {
  plan: SubscriptionPlan;
  planToReplace: UserSubscription;
  style: StyleProp<TextStyle>;
};

/** Tells users who have a plan what happens if they buy this one. */
export function PlanSwitchNote({ plan, planToReplace, style }: PlanSwitchNoteProps) {
  const isOnGuestAccount = useIsOnGuestAccount(plan);
  const blockingPlan = findPlanToWaitFor(plan, useUserPlans());
  // Show nothing until this is known, because the text could wrongly say that the user has to pay again.
  if (isOnGuestAccount === undefined) return null;
  const text = isOnGuestAccount
    ? `You’ve already bought ${plan.name} on this iPhone, so you don’t need to pay for it again.`
    : blockingPlan
      ? `${plan.name} won’t start until your ${blockingPlan.name} ends.`
      : getPlanSwitchText(planToReplace, plan);
  return <AppText text={text} style={style} />;
}

/** Whether the user bought this plan as a guest, and it wasn't added to their account. Undefined while loading. */
function useIsOnGuestAccount({ plan_code }: SubscriptionPlan): boolean | undefined {
  const [isOnGuestAccount, setIsOnGuestAccount] = useState<boolean>();
  const isFocused = useIsFocused();
  useEffect(() => {
    if (isFocused)
      void checkIfPlanStayedOnGuestAccount(getCurrentClientId(), plan_code)
        .catch(fallbackTo(false))
        .then(setIsOnGuestAccount);
  }, [isFocused, plan_code]);
  return isOnGuestAccount;
}
