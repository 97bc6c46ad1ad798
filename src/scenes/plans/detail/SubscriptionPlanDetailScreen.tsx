import { useEffect, useEffectEvent, useLayoutEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { openAppleAccount } from '@/account/appleAccount';
import { isFreePack } from '@/account/plans/isFreePack';
import { useHasActiveOrLoadingPlan } from '@/account/plans/useActivePlan';
import { useUserPlans } from '@/account/plans/userPlans';
import { findActivePlans, isSamePlan } from '@/account/plans/planCoverage';
import {
  isEligibleForFreePack,
  getFreePackRuleText,
  findSameRenewingPlan,
  combinePlansToReplace,
} from '@/account/purchase/planSwitch';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { PlanSwitchBillingNote } from '@/components/plan/AppleBillingNote';
import { pickReturnParams } from '@/components/plan/openPlan';
import { MainButton } from '@/components/ui/button/MainButton';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import type { ProviderRecord, SubscriptionPlan, UserSubscription } from '@/constants/records';
import { ServiceLogo } from '@/components/service/ServiceLogo';
import { platformName } from '@/platform/platformName';
import { getPlansOnSale } from '@/store/selectors';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { showErrorMessage, showSuccessMessage } from '@/utils/flashMessages';
import {
  isCouponPending,
  applyCouponFromLink,
  useAppliedCoupon,
  useClearCouponsOnLeave,
} from '../coupon/coupon';
import { ApplyCouponRow } from '../coupon/ApplyCouponRow';
import { PlanSwitchNote } from '../PlanSwitchNote';
import { formatPlanDate } from '../membership/formatPlanDate';
import { TitleInPlanNote } from '../TitleInPlanNote';
import { PlanPageLayout } from '../PlanPageLayout';
import { LinkSubscriptionModal } from './LinkSubscriptionModal';
import { reportPlanServiceClick } from './planDetailEvents';
import { PlanDetailHeader } from './PlanDetailHeader';
import { PlanFeatureGrid } from './PlanFeatureGrid';
import { PlanImageCarousel } from './PlanImageCarousel';
import { PlanPriceCard } from './PlanPriceCard';
import { PlanSmallPrint } from './PlanSmallPrint';
import { useStartPurchase } from './useStartPurchase';

const NO_PLAN: SubscriptionPlan = {};

export function SubscriptionPlanDetailScreen() {
  const { item: openedPlan = NO_PLAN } = usePageParams<'SubscriptionPlanDetail'>();
  useClearCouponsOnLeave();
  // The price may have changed since the page was opened.
  const planOnSale = useSelector(getPlansOnSale).find(({ plan_code }) => plan_code === openedPlan.plan_code);
  const plan = (openedPlan.plan_code && planOnSale) || openedPlan;
  // The key resets the page when navigation reuses it for another plan.
  return <PlanDetail key={plan.plan_code} plan={plan} />;
}

function PlanDetail({ plan }: { plan: SubscriptionPlan }) {
  const { movieOrShowData: titleToWatch } = usePageParams<'SubscriptionPlanDetail'>();
  const [isBusy, setIsBusy] = useState(false);
  const { handlePricePress, guestModalProps } = useStartPurchase(plan, setIsBusy);
  const isSubscribed = useHasActiveOrLoadingPlan();
  const userPlans = useUserPlans();
  const renewingPlan = findSameRenewingPlan(userPlans, plan);
  const planToReplace = combinePlansToReplace(userPlans, plan);
  const expiringPlan =
    platformName() === 'ios' &&
    findActivePlans(userPlans).find((userPlan) => isSamePlan(userPlan, plan) && !userPlan.isOverdue);
  const coupon = useAppliedCoupon(plan);
  useApplyLinkedCoupon(plan);
  useEffect(() => analyticsTracker.trackAppsFlyerEvents('page_view_plan_details'), []);

  // The App Store charges its own price, so coupons have no effect there.
  const canApplyCoupon = platformName() === 'android' && !isFreePack(plan) && !!plan.plan_code;
  const imageUrls = (plan.catalog_images ?? []).map(({ image }) => image?.image_url);
  return (
    <PlanPageLayout>
      <PlanDetailHeader plan={plan} />
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.content}>
        <AppText text={plan.description || '-'} style={styles.description} />
        <Services plan={plan} />
        {imageUrls.length > 0 && (
          <>
            <AppText text={UI_TEXT.topTitles} heading="section" fontStyle="bold" style={styles.heading} />
            <PlanImageCarousel data={imageUrls} imageContainerStyle={styles.image} />
          </>
        )}
        <PlanFeatureGrid planName={plan.name} item={plan} />
      </ScrollView>
      <View style={styles.footer}>
        <TitleInPlanNote plan={plan} titleToWatch={titleToWatch} colorScheme="white" />
        {renewingPlan ? (
          <RenewingPlanNote plan={renewingPlan} />
        ) : isFreePack(plan) && !isEligibleForFreePack(userPlans) ? (
          <AppText text={getFreePackRuleText(plan.name)} style={styles.note} />
        ) : expiringPlan ? (
          <ExpiringPlanNote plan={expiringPlan} />
        ) : (
          <>
            {planToReplace && (
              <PlanSwitchNote plan={plan} planToReplace={planToReplace} style={styles.note} />
            )}
            {planToReplace && <PlanSwitchBillingNote currentPlan={planToReplace} style={styles.note} />}
            {/* Subscribers aren't asked for a coupon, but can remove one that was applied from a link. */}
            {canApplyCoupon && (!isSubscribed || coupon) && <ApplyCouponRow plansData={plan} />}
            {!!plan.plan_code && (
              <PlanPriceCard
                item={plan}
                isPriceKnown={isFreePack(plan) || !isCouponPending(coupon)}
                onPress={handlePricePress}
                isBusy={isBusy}
                setIsBusy={setIsBusy}
              />
            )}
          </>
        )}
        <PlanSmallPrint plan={plan} />
      </View>
      {isBusy && <LoaderOverlay overlay />}
      <LinkSubscriptionModal {...guestModalProps} />
    </PlanPageLayout>
  );
}

/** Applies the coupon from a link, each time the link is opened. */
function useApplyLinkedCoupon(plan: SubscriptionPlan): void {
  const navigation = useAppNavigation();
  const params = usePageParams<'SubscriptionPlanDetail'>();
  const applyLinkedCoupon = useEffectEvent(() => {
    const code = params.couponToApplyFromNotif;
    // Coupons have no effect in the App Store.
    if (code === undefined || platformName() === 'ios') return;
    applyCouponFromLink(code, plan, ({ isAccepted, message }) =>
      navigation.whenVisible(() => (isAccepted ? showSuccessMessage : showErrorMessage)(message)),
    );
  });
  // This has to be a layout effect. Otherwise, the full price would be visible for a moment.
  useLayoutEffect(() => applyLinkedCoupon(), [params]);
}

/** Shown instead of the price if the user already has this plan and it renews automatically. */
function RenewingPlanNote({ plan }: { plan: UserSubscription }) {
  const navigation = useAppNavigation();
  return (
    <>
      <AppText text={`You already have ${plan.name}.`} style={styles.note} />
      <MainButton
        text={UI_TEXT.manageSubscription}
        onPress={() => navigation.push('SubscriptionManage', { plan })}
      />
    </>
  );
}

/**
 * Shown on iPhones instead of the price if the user has cancelled this plan, but it hasn't ended yet. Until it ends,
 * the App Store doesn't sell it again.
 */
function ExpiringPlanNote({ plan: { name, expiry } }: { plan: UserSubscription }) {
  const endDate = formatPlanDate(expiry);
  return (
    <>
      <AppText
        text={`You have ${name}${endDate && ` until ${endDate}`}. If you bought it on an iPhone, you can turn renewal back on in your Apple account. Otherwise, you can buy it again once it ends.`}
        style={styles.note}
      />
      <MainButton text="Open Apple Account" onPress={openAppleAccount} />
    </>
  );
}

function Services({ plan }: { plan: SubscriptionPlan }) {
  const navigation = useAppNavigation();
  const params = usePageParams<'SubscriptionPlanDetail'>();
  const openService = (service: ProviderRecord) => {
    reportPlanServiceClick(service, plan);
    navigation.push('ChannelPartnerDetails', {
      partnerDetails: service,
      seoUrl: service.seourl,
      ...pickReturnParams(params),
    });
  };
  if (!plan.providers?.length) return null;
  return (
    <View style={styles.services}>
      {plan.providers.map((service, index) => (
        <Touchable
          key={service._id ?? index}
          accessibilityLabel={service.name}
          onPress={() => openService(service)}
        >
          <ServiceLogo service={service} contentFit="fill" style={styles.serviceLogo} />
        </Touchable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  content: { paddingBottom: moderateScale(24) },
  description: {
    marginHorizontal: moderateScale(20),
    color: color.mutedTextOnWhite,
    fontSize: moderateScale(14),
    lineHeight: moderateScale(20),
  },
  services: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    gap: moderateScale(10),
    marginTop: moderateScale(16),
    marginHorizontal: moderateScale(12),
  },
  serviceLogo: { width: 100, height: 56, borderRadius: 6 },
  heading: {
    marginHorizontal: moderateScale(20),
    marginTop: moderateScale(22),
    marginBottom: moderateScale(10),
    color: color.black,
    fontSize: moderateScale(16),
  },
  image: { aspectRatio: 335 / 175 },

  note: { color: color.black, fontSize: moderateScale(13), lineHeight: moderateScale(18) },
  footer: {
    gap: moderateScale(10),
    paddingHorizontal: moderateScale(20),
    paddingTop: moderateScale(12),
    paddingBottom: moderateScale(10),
    borderTopWidth: 1,
    borderColor: color.lineOnWhite,
    backgroundColor: color.white,
  },
});
