import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { exchangeText } from '@/account/purchase/planExchange';
import { contactSupportText } from '@/account/purchase/purchaseMessages';
import { costsMore } from '@/account/purchase/purchaseState';
import { PlanSwitchBillingNote } from '@/components/plan/AppleBillingNote';
import { AppButton } from '@/components/ui/button/AppButton';
import { PILL_SHAPE } from '@/components/ui/button/MainButton';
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
import { WhitePage } from '../WhitePage';
import { getOutcomeTitle, usePurchasePage } from './usePurchasePage';

const CONNECTING =
  platformName() === 'ios' ? UI_TEXT.connectingToAppleServerText : UI_TEXT.connectingToServer;

/** Lies below the payment sheet, and shows what becomes of the payment. */
export function PurchaseScreen() {
  const { plan, purchase, isBackFromSheet, isChecking, ...page } = usePurchasePage();
  const { checkAgain, agree, sayNotPaid, backToPlan, goOn } = page;
  const notPaid = { label: 'I Have Not Paid', run: sayNotPaid };

  if (purchase.step === 'asking') {
    const { selection, price, currency = '', currentPlan } = purchase;
    const cost = currency + formatPrice(price);
    const isRepriced = costsMore(selection, price, currency);
    const news = [
      isRepriced && `${plan.name} now costs ${cost}.`,
      currentPlan && exchangeText(currentPlan, plan),
      'You haven’t been charged yet.',
    ];
    return (
      <PurchaseMessage
        title={isRepriced ? 'The price has changed' : 'You already have a plan'}
        text={news.filter(Boolean).join(' ')}
        more={<PlanSwitchBillingNote currentPlan={currentPlan} style={styles.text} />}
        actions={[
          { label: platformName() === 'ios' ? 'Continue' : `Pay ${cost}`, run: agree },
          { label: UI_TEXT.notNow, run: backToPlan },
        ]}
      />
    );
  }
  if (purchase.step === 'settling' && (purchase.isDelayed || isChecking) && !isBackFromSheet) {
    const { planName, receipt } = purchase.payment;
    const check = { label: 'Check Again', run: checkAgain };
    const leave = { label: 'Keep Browsing', run: goOn };
    return receipt ? (
      <PurchaseMessage
        isGood
        isBusy={isChecking}
        title="Your payment is safe"
        text={`We haven’t been able to activate ${planName} yet. We’ll keep trying, even if you leave this page or close the app, and you won’t be charged again. If it takes too long, ${contactSupportText(purchase.payment)}`}
        actions={[check, leave]}
      />
    ) : (
      <PurchaseMessage
        isBusy={isChecking}
        title="Have you paid?"
        text={`We haven’t received a payment for ${planName} yet. If you’ve paid, your plan will start as soon as your bank confirms the payment. You don’t need to pay again.`}
        actions={[check, notPaid, leave]}
      />
    );
  }
  const title = getOutcomeTitle(purchase);
  if (purchase.step === 'ended' && title)
    return (
      <PurchaseMessage
        title={title}
        text={purchase.message}
        actions={[
          ...(purchase.reason === 'unheard' ? [notPaid] : []),
          { label: 'Back to the Plan', run: backToPlan },
        ]}
      />
    );
  // Users needn't wait for a price, nor for news of a payment that they probably haven't made.
  const canLeave = purchase.step === 'ordering' || purchase.step === 'none' || isBackFromSheet;
  return (
    <WhitePage onBackKey={canLeave ? backToPlan : stayOnPage}>
      <View style={styles.news}>
        <Loader size={35} />
        <AppText
          text={
            purchase.step === 'settling' && purchase.payment.receipt
              ? `Activating ${purchase.payment.planName}...`
              : CONNECTING
          }
          fontStyle="bold"
          style={styles.title}
        />
        {!canLeave && <AppText text={UI_TEXT.backWarnText} style={styles.text} />}
      </View>
    </WhitePage>
  );
}

type PurchaseMessageProps = {
  isGood?: boolean;
  /** Shows and announces "Checking...". Afterwards, the message is announced again. */
  isBusy?: boolean;
  title: string;
  text: string;
  more?: ReactNode;
  actions: { label: string; run: () => void }[];
};

const stayOnPage = () => {};

const CHECKING = 'Checking...';

/** Lets users copy the number of a payment. */
const CAN_BE_COPIED = { selectable: true };

/** A message that the user should read. The first button is the one most users want, the last one leaves the page. */
const PurchaseMessage = ({
  isGood = false,
  isBusy = false,
  title,
  text,
  more,
  actions,
}: PurchaseMessageProps) => (
  <WhitePage onBackKey={actions.at(-1)?.run}>
    <View {...useAnnouncement(isBusy ? CHECKING : `${title}\n${text}`)} style={styles.news}>
      {isBusy ? (
        <Loader size={48} />
      ) : (
        <Image
          source={isGood ? IMAGES.codeApplied : IMAGES.warningStatus}
          tintColor={isGood ? color.accentOnWhite : undefined}
          contentFit="contain"
          style={styles.sign}
        />
      )}
      <AppText text={isBusy ? CHECKING : title} fontStyle="bold" heading="page" style={styles.title} />
      <AppText text={text} textProps={CAN_BE_COPIED} style={styles.text} />
      {more}
    </View>
    <View style={styles.actions}>
      {actions.map(({ label, run }, place) => (
        <AppButton
          key={label}
          text={label}
          onClick={run}
          buttonStyle={[styles.button, place > 0 && styles.quiet]}
          textStyle={styles.label}
        />
      ))}
    </View>
  </WhitePage>
);

const styles = StyleSheet.create({
  news: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(12),
    padding: moderateScale(20),
  },
  sign: { width: moderateScale(48), height: moderateScale(48) },
  title: { color: color.ink, fontSize: moderateScale(20), textAlign: 'center' },
  text: {
    maxWidth: moderateScale(300),
    color: color.mutedInk,
    fontSize: moderateScale(14),
    lineHeight: moderateScale(21),
    textAlign: 'center',
  },
  actions: { gap: moderateScale(8), padding: moderateScale(20) },
  button: { ...PILL_SHAPE, height: moderateScale(50), backgroundColor: color.accent },
  quiet: { backgroundColor: 'transparent' },
  label: { color: color.ink, fontSize: moderateScale(16) },
});
