import type { StyleProp, TextStyle } from 'react-native';
import { offerAppleAccount, openAppleAccount } from '@/account/appleAccount';
import { isRenewed } from '@/account/plans/isLive';
import { useOwnPlans } from '@/account/plans/ownPlans';
import { AppText } from '@/components/ui/text/AppText';
import type { UserSubscription } from '@/constants/records';
import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';

const LINK = { accessibilityRole: 'link', onPress: openAppleAccount } as const;

const chargesFor = (planName: string) =>
  `If you bought ${planName} on an iPhone, Apple will keep charging you until you also cancel it in`;

type AppleNoteProps = { planName?: string; style: StyleProp<TextStyle> };

/** Shown where users give up a plan that still renews. */
export const AppleNote = ({ planName = 'it', style }: AppleNoteProps) => (
  <AppText text={`${chargesFor(planName)} `} style={style}>
    <AppText text="your Apple account" style={{ textDecorationLine: 'underline' }} textProps={LINK} />.
  </AppText>
);

type ExchangeAppleNoteProps = { present?: UserSubscription; style: StyleProp<TextStyle> };

/** The same for users who switch plans. Not shown on iOS, where the App Store ends the current plan itself. */
export function ExchangeAppleNote({ present, style }: ExchangeAppleNoteProps) {
  const own = useOwnPlans();
  // A plan bought on another device is only known when the user is about to pay.
  const isKnown = own.some(({ subscription_id }) => subscription_id === present?.subscription_id);
  const renewed = (isKnown ? own : [present]).filter((plan) => isRenewed(plan));
  if (renewed.length === 0 || platformName() === 'ios') return null;
  // With two plans, there's no telling which one is Apple's.
  return <AppleNote planName={renewed.map((plan) => plan?.name).join(' or ')} style={style} />;
}

/** On iPhones, sends users who have cancelled a plan on to their Apple account. */
export function leadToAppleAccount(planName = 'your plan'): void {
  if (platformName() === 'ios') offerAppleAccount(`${chargesFor(planName)} your Apple account.`);
}

/** Shown when a plan still renews although the server has agreed to end it. */
export const leaveToApple = (planName = 'Your plan') =>
  offerAppleAccount(
    `${planName} is still set to renew. If you bought it on an iPhone, please cancel it in your Apple account. Otherwise, please write to ${config.SUPPORT_EMAIL}.`,
  );
