import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useHasActiveOrLoadingPlan } from '@/account/plans/useActivePlan';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { reportSubscriptionStep } from '@/analytics/subscriptionJourney';
import { Touchable } from '@/components/ui/button/Touchable';
import type { SubscriptionPlan } from '@/constants/records';
import { useContextStore } from '@/context-store/StoreProvider';
import { Image } from '@/platform/Image';
import type { RootState } from '@/store/rootReducers';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { AppText } from '@/components/ui/text/AppText';
import { CloseButton } from '@/components/ui/button/CloseButton';
import { formatPrice, formatPlanTerm } from '@/utils/price';

/** The usual height. Larger text makes the banner taller. */
export const BANNER_HEIGHT = 110;

type StickySubscriptionBannerProps = {
  /** Whether the banner offers the plans or confirms a purchase. */
  status?: 'watchMoreBanner' | 'addedSubscription' | 'addedSubscriptionDetails';
  /** The plan that was bought, or the details of the purchase. */
  planName?: string;
  /** Called to remove the banner. */
  onPress?: () => void;
};

const reportBannerEvent = (name: string) => analyticsTracker.track(name, { eventAction: '' });

export function StickySubscriptionBanner({ status, planName, onPress }: StickySubscriptionBannerProps) {
  const navigation = useAppNavigation();
  const hasPlan = useHasActiveOrLoadingPlan();
  const isOffer = status === 'watchMoreBanner';

  const close = () => {
    onPress?.();
    if (isOffer) reportBannerEvent('home_sticky_subs_close');
  };
  const openPlans = () => {
    if (status !== 'addedSubscription') onPress?.();
    navigation.navigate('SubscriptionPlanPage');
    if (!isOffer) return;
    reportSubscriptionStep('subscription_journey_started', 'home_page_sticky_banner', {
      eventLabel: '',
      eventValue: '',
    });
    reportBannerEvent('home_sticky_subs_click');
  };

  return (
    <Touchable isExtraTouchArea onPress={hasPlan ? close : openPlans} style={styles.panel}>
      {isOffer && <CheapestPlanOffer onPressPrice={openPlans} />}
      {status === 'addedSubscription' && <PurchasedPlan planName={planName} />}
      {status === 'addedSubscriptionDetails' && (
        <SuccessMessage>
          <AppText text={planName} fontStyle="bold" style={styles.details} />
        </SuccessMessage>
      )}
      <CloseButton onPress={close} style={styles.close} />
    </Touchable>
  );
}

function CheapestPlanOffer({ onPressPrice }: { onPressPrice: () => void }) {
  const cheapestPlan = useContextStore((state) => state.lowestPriceArr);
  // The store has an empty array if no plan is on sale.
  const plan: SubscriptionPlan = Array.isArray(cheapestPlan) ? {} : cheapestPlan;
  return (
    <>
      <Image source={IMAGES.stickyBannerCampaign} contentFit="contain" style={styles.art} />
      <View style={styles.offer}>
        <AppText text={UI_TEXT.watchMoreIntroText} fontStyle="medium" style={styles.intro} />
        <Touchable hitSlop={5} onPress={onPressPrice} style={styles.priceButton}>
          <AppText text={`${UI_TEXT.starts} `} fontStyle="bold" style={styles.starts} />
          <AppText text={plan.currency_symbol} fontStyle="bold" style={styles.priceDetail} />
          <AppText
            text={formatPrice(plan.plan_discount?.price_after_discount)}
            fontStyle="bold"
            style={styles.price}
          />
          <View style={styles.period}>
            <AppText text={UI_TEXT.per} fontStyle="bold" style={styles.priceDetail} />
            <AppText text={formatPlanTerm(plan)} fontStyle="bold" style={styles.priceDetail} />
          </View>
        </Touchable>
      </View>
    </>
  );
}

const SuccessMessage = ({ children }: { children: ReactNode }) => (
  <View style={styles.success}>
    <Image source={IMAGES.Subtraction_successfull} contentFit="contain" style={styles.tick} />
    <View style={styles.successText}>{children}</View>
  </View>
);

function PurchasedPlan({ planName }: { planName?: string }) {
  const { isUpgradable } = useSelector((state: RootState) => state.paymentReducer.paymentSuccessBanner);
  return (
    <SuccessMessage>
      <AppText
        text={`You have successfully ${isUpgradable ? 'upgraded' : 'subscribed'} to`}
        fontStyle="medium"
        style={styles.bought}
      />
      <AppText text={planName} fontStyle="bold" numberOfLines={1} style={styles.planName} />
      <AppText text="Sit back, relax and binge on" fontStyle="bold" style={styles.details} />
    </SuccessMessage>
  );
}

const createTextStyle = (fontSize: number, textColor: string = color.white) => ({
  color: textColor,
  fontSize: moderateScale(fontSize),
});

const styles = StyleSheet.create({
  panel: {
    justifyContent: 'center',
    minHeight: BANNER_HEIGHT,
    marginHorizontal: moderateScale(8),
    paddingVertical: moderateScale(8),
    paddingHorizontal: moderateScale(12),
    borderRadius: moderateScale(6),
    backgroundColor: color.offer,
  },
  close: { position: 'absolute', top: moderateScale(16), right: moderateScale(16) },

  art: { width: moderateScale(133), height: moderateScale(38) },
  offer: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginTop: moderateScale(6),
  },
  intro: { ...createTextStyle(11), flexShrink: 1, maxWidth: moderateScale(200) },
  priceButton: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 35,
    paddingHorizontal: moderateScale(10),
    borderRadius: 7,
    backgroundColor: color.activeText,
  },
  starts: createTextStyle(12, color.black),
  priceDetail: createTextStyle(10, color.black),
  price: createTextStyle(16, color.black),
  period: { marginLeft: moderateScale(3) },

  success: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(14) },
  tick: { width: moderateScale(54), height: moderateScale(54) },
  successText: { flexShrink: 1, maxWidth: moderateScale(240) },
  bought: createTextStyle(12),
  planName: createTextStyle(18),
  details: createTextStyle(13),
});
