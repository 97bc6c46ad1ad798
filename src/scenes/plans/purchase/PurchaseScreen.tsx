import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { getPlanSwitchText } from '@/account/purchase/planSwitch';
import { getContactSupportText } from '@/account/purchase/purchaseMessages';
import { needsPriceConfirmation } from '@/account/purchase/purchaseState';
import { PlanSwitchBillingNote } from '@/components/plan/AppleBillingNote';
import { AppButton } from '@/components/ui/button/AppButton';
import { ROUNDED_ENDS } from '@/components/ui/button/MainButton';
import { AppText } from '@/components/ui/text/AppText';
import { useAnnouncement } from '@/components/ui/text/AnnouncedText';
import { Loader } from '@/components/ui/loading/Loader';
import { Image } from '@/platform/Image';
import { platformName } from '@/platform/platformName';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { formatPrice } from '@/utils/price';
import { SELECTABLE_TEXT_PROPS } from '../selectableTextProps';
import { PlanPageLayout } from '../PlanPageLayout';
import { getOutcomeHeading, usePurchasePage } from './usePurchasePage';

const CONNECTING_TEXT =
  platformName() === 'ios' ? UI_TEXT.connectingToAppleServerText : UI_TEXT.connectingToServer;

/** The page behind the payment sheet. Shows the progress and the outcome of the purchase. */
export function PurchaseScreen() {
  const { plan, purchase, hasClosedPaymentSheet, isChecking, ...handlers } = usePurchasePage();
  const { checkAgain, confirmOrder, confirmNotPaidAndRetry, returnToPlan, keepBrowsing } = handlers;
  const notPaidAction = { label: 'I Have Not Paid', onPress: confirmNotPaidAndRetry };

  if (purchase.step === 'confirming') {
    const { selection, price, currency = '', currentPlan } = purchase;
    const newPrice = currency + formatPrice(price);
    const isRepriced = needsPriceConfirmation(selection, price, currency);
    const sentences = [
      isRepriced && `${plan.name} now costs ${newPrice}.`,
      currentPlan && getPlanSwitchText(currentPlan, plan),
      'You haven’t been charged yet.',
    ];
    return (
      <PurchaseMessage
        heading={isRepriced ? 'The price has changed' : 'You already have a plan'}
        text={sentences.filter(Boolean).join(' ')}
        footnote={<PlanSwitchBillingNote currentPlan={currentPlan} style={styles.text} />}
        actions={[
          { label: platformName() === 'ios' ? 'Continue' : `Pay ${newPrice}`, onPress: confirmOrder },
          { label: UI_TEXT.notNow, onPress: returnToPlan },
        ]}
      />
    );
  }
  if (purchase.step === 'settling' && (purchase.isDelayed || isChecking) && !hasClosedPaymentSheet) {
    const { planName, receipt } = purchase.payment;
    const checkAction = { label: 'Check Again', onPress: checkAgain };
    const leaveAction = { label: 'Keep Browsing', onPress: keepBrowsing };
    return receipt ? (
      <PurchaseMessage
        hasSuccessIcon
        isChecking={isChecking}
        heading="Your payment is safe"
        text={`We haven’t been able to activate ${planName} yet. We’ll keep trying, even if you leave this page or close the app, and you won’t be charged again. If it takes too long, ${getContactSupportText(purchase.payment)}`}
        actions={[checkAction, leaveAction]}
      />
    ) : (
      <PurchaseMessage
        isChecking={isChecking}
        heading="Have you paid?"
        text={`We haven’t received a payment for ${planName} yet. If you’ve paid, your plan will start as soon as your bank confirms the payment. You don’t need to pay again.`}
        actions={[checkAction, notPaidAction, leaveAction]}
      />
    );
  }
  const heading = getOutcomeHeading(purchase);
  if (purchase.step === 'notBought' && heading)
    return (
      <PurchaseMessage
        heading={heading}
        text={purchase.message}
        actions={[
          ...(purchase.reason === 'notReceived' ? [notPaidAction] : []),
          { label: 'Back to the Plan', onPress: returnToPlan },
        ]}
      />
    );
  // Users can go back while the order is being prepared, or after they have closed the payment sheet without paying.
  const canLeave = purchase.step === 'ordering' || purchase.step === 'none' || hasClosedPaymentSheet;
  return (
    <PlanPageLayout onBackKey={canLeave ? returnToPlan : stayOnPage}>
      <View style={styles.message}>
        <Loader size={35} />
        <AppText
          text={
            purchase.step === 'settling' && purchase.payment.receipt
              ? `Activating ${purchase.payment.planName}...`
              : CONNECTING_TEXT
          }
          fontStyle="bold"
          style={styles.heading}
        />
        {!canLeave && <AppText text={UI_TEXT.backWarnText} style={styles.text} />}
      </View>
    </PlanPageLayout>
  );
}

type PurchaseMessageProps = {
  hasSuccessIcon?: boolean;
  /** Replaces the heading with "Checking...". Afterwards, screen readers announce the message again. */
  isChecking?: boolean;
  heading: string;
  text: string;
  footnote?: ReactNode;
  actions: { label: string; onPress: () => void }[];
};

const stayOnPage = () => {};

const CHECKING_TEXT = 'Checking...';

/** A message with buttons. The first one is the main button. The last one leaves the page, as the back key does. */
const PurchaseMessage = ({
  hasSuccessIcon = false,
  isChecking = false,
  heading,
  text,
  footnote,
  actions,
}: PurchaseMessageProps) => (
  <PlanPageLayout onBackKey={actions.at(-1)?.onPress}>
    <View {...useAnnouncement(isChecking ? CHECKING_TEXT : `${heading}\n${text}`)} style={styles.message}>
      {isChecking ? (
        <Loader size={48} />
      ) : (
        <Image
          source={hasSuccessIcon ? IMAGES.codeApplied : IMAGES.warningStatus}
          tintColor={hasSuccessIcon ? color.accentOnWhite : undefined}
          contentFit="contain"
          style={styles.icon}
        />
      )}
      <AppText
        text={isChecking ? CHECKING_TEXT : heading}
        fontStyle="bold"
        heading="page"
        style={styles.heading}
      />
      <AppText text={text} textProps={SELECTABLE_TEXT_PROPS} style={styles.text} />
      {footnote}
    </View>
    <View style={styles.actions}>
      {actions.map(({ label, onPress }, index) => (
        <AppButton
          key={label}
          text={label}
          onClick={onPress}
          buttonStyle={[styles.button, index > 0 && styles.secondaryButton]}
          textStyle={styles.buttonText}
        />
      ))}
    </View>
  </PlanPageLayout>
);

const styles = StyleSheet.create({
  message: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(12),
    padding: moderateScale(20),
  },
  icon: { width: moderateScale(48), height: moderateScale(48) },
  heading: { color: color.black, fontSize: moderateScale(20), textAlign: 'center' },
  text: {
    maxWidth: moderateScale(300),
    color: color.mutedTextOnWhite,
    fontSize: moderateScale(14),
    lineHeight: moderateScale(21),
    textAlign: 'center',
  },
  actions: { gap: moderateScale(8), padding: moderateScale(20) },
  button: { ...ROUNDED_ENDS, height: moderateScale(50), backgroundColor: color.accent },
  secondaryButton: { backgroundColor: 'transparent' },
  buttonText: { color: color.black, fontSize: moderateScale(16) },
});
