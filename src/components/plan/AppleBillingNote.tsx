import type { StyleProp, TextStyle } from 'react-native';
import { suggestOpeningAppleAccount, openAppleAccount } from '@/account/appleAccount';
import { isAutoRenewing } from '@/account/plans/planStatus';
import { useUserPlans } from '@/account/plans/userPlans';
import { AppText } from '@/components/ui/text/AppText';
import type { UserSubscription } from '@/constants/records';
import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';

const LINK_PROPS = { accessibilityRole: 'link', onPress: openAppleAccount } as const;

const getAppleChargesIntro = (planName: string) =>
  `If you bought ${planName} on an iPhone, Apple will keep charging you until you also cancel it in`;

type AppleBillingNoteProps = { planName?: string; style: StyleProp<TextStyle> };

/** Warns that Apple keeps charging for a plan bought on an iPhone until the user also cancels it with Apple. */
export const AppleBillingNote = ({ planName = 'it', style }: AppleBillingNoteProps) => (
  <AppText text={`${getAppleChargesIntro(planName)} `} style={style}>
    <AppText text="your Apple account" style={{ textDecorationLine: 'underline' }} textProps={LINK_PROPS} />.
  </AppText>
);

type PlanSwitchBillingNoteProps = { currentPlan?: UserSubscription; style: StyleProp<TextStyle> };

/**
 * The same note, for users who switch from a plan that renews. Not shown on iOS, where the App Store ends that plan.
 */
export function PlanSwitchBillingNote({ currentPlan, style }: PlanSwitchBillingNoteProps) {
  const userPlans = useUserPlans();
  // If `currentPlan` was bought on another device, it may not be in `userPlans` yet.
  const isInUserPlans = userPlans.some(
    ({ subscription_id }) => subscription_id === currentPlan?.subscription_id,
  );
  const renewingPlans = (isInUserPlans ? userPlans : [currentPlan]).filter((plan) => isAutoRenewing(plan));
  if (renewingPlans.length === 0 || platformName() === 'ios') return null;
  // If two plans renew, the app can't tell which of them Apple charges for.
  return <AppleBillingNote planName={renewingPlans.map((plan) => plan?.name).join(' or ')} style={style} />;
}

/** On iPhones, suggests opening the Apple account after the user has cancelled a plan. */
export function remindToCancelWithApple(planName = 'your plan'): void {
  if (platformName() === 'ios')
    suggestOpeningAppleAccount(`${getAppleChargesIntro(planName)} your Apple account.`);
}

/** Tells the user how to cancel a plan that still renews, although the server has agreed to end it. */
export const explainHowToStopRenewal = (planName = 'Your plan') =>
  suggestOpeningAppleAccount(
    `${planName} is still set to renew. If you bought it on an iPhone, please cancel it in your Apple account. Otherwise, please write to ${config.SUPPORT_EMAIL}.`,
  );
