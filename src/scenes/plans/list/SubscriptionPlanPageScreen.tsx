import { useEffect, useRef } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useUserPlans } from '@/account/plans/userPlans';
import { findSameRenewingPlan } from '@/account/purchase/planSwitch';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { AppText } from '@/components/ui/text/AppText';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { MainButton } from '@/components/ui/button/MainButton';
import { BaseContainer } from '@/components/page/BaseContainer';
import { EmptyMessage } from '@/components/page/EmptyMessage';
import { ErrorView } from '@/components/page/error/ErrorView';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale, Scale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useClearCouponsOnLeave } from '../coupon/coupon';
import { PlanListCard } from './PlanListCard';
import { PLANS_HEADER_HEIGHT, PlansHeader } from './PlansHeader';
import { usePlanList } from './usePlanList';
import { useHardwareBackGoBack } from './useHardwareBackGoBack';
import { useOpenPlan } from './useOpenPlan';

/** The plans on sale, or only those that include the title or match that the user wants to watch. */
export function SubscriptionPlanPageScreen() {
  const { plans, titleToWatch, isFiltered, isLoading, hasFailed, tryAgain, showAllPlans } = usePlanList();
  const userPlans = useUserPlans();
  const openPlan = useOpenPlan();
  const scrollY = useRef(new Animated.Value(0)).current;
  const { top, bottom } = useSafeAreaInsets();
  useHardwareBackGoBack();
  useClearCouponsOnLeave();
  useEffect(() => analyticsTracker.trackAppsFlyerEvents('page_view_all_plans'), []);

  return (
    <BaseContainer edges={[]}>
      <Image source={IMAGES.plansPageBackground} contentFit="fill" style={StyleSheet.absoluteFill} />
      {isLoading ? (
        <LoaderOverlay />
      ) : (
        <Animated.ScrollView
          showsVerticalScrollIndicator={false}
          scrollEventThrottle={16}
          onScroll={Animated.event([{ nativeEvent: { contentOffset: { y: scrollY } } }], {
            useNativeDriver: true,
          })}
          contentContainerStyle={{
            paddingTop: top + PLANS_HEADER_HEIGHT,
            paddingBottom: bottom || moderateScale(12),
          }}
        >
          <Campaign />
          {plans.length === 0 &&
            (hasFailed ? (
              <ErrorView errorKey="planserror" handleTryAgain={tryAgain} />
            ) : (
              <View style={styles.noPlans}>
                <EmptyMessage text={UI_TEXT.noPlansAvailable} />
              </View>
            ))}
          {plans.map((plan, index) => (
            <PlanListCard
              key={plan.plan_code ?? index}
              plan={plan}
              titleToWatch={titleToWatch}
              isRenewing={!!findSameRenewingPlan(userPlans, plan)}
              onPress={openPlan}
            />
          ))}
          {isFiltered ? (
            <MainButton text={UI_TEXT.viewAllPlans} onPress={showAllPlans} style={styles.allPlansButton} />
          ) : (
            <Availability />
          )}
        </Animated.ScrollView>
      )}
      <PlansHeader scrollY={scrollY} />
    </BaseContainer>
  );
}

const Campaign = () => (
  <View style={styles.campaign}>
    <Image source={IMAGES.app_subs_premium_logo} contentFit="contain" style={styles.premiumLogo} />
    <Image source={IMAGES.plansPageCampaign} contentFit="contain" style={styles.graphic} />
    <AppText text={UI_TEXT.watchMoreIntroText} heading="page" fontStyle="medium" style={styles.intro} />
    <View style={styles.devices}>
      <Image source={IMAGES.app_subs_tv_mobile} contentFit="contain" style={styles.devicesIcon} />
      <AppText text={UI_TEXT.watchText} fontStyle="bold" style={styles.devicesText} />
    </View>
  </View>
);

const Availability = () => (
  <View style={styles.availability}>
    <View style={styles.brand}>
      <Image source={IMAGES.logo} contentFit="contain" style={styles.logo} />
      <View style={styles.badge}>
        <Image source={IMAGES.crown2} contentFit="contain" style={styles.crown} />
        <AppText text={UI_TEXT.premium} fontStyle="bold" style={styles.badgeText} />
      </View>
    </View>
    <AppText text={UI_TEXT.isAvailableDesc} fontStyle="medium" style={styles.availabilityText} />
  </View>
);

const styles = StyleSheet.create({
  campaign: { alignItems: 'center', gap: moderateScale(10), marginBottom: moderateScale(22) },
  premiumLogo: { width: moderateScale(135), height: moderateScale(32) },
  graphic: { width: moderateScale(250), height: moderateScale(76) },
  intro: {
    maxWidth: moderateScale(270),
    color: color.white,
    fontSize: moderateScale(14),
    textAlign: 'center',
  },
  devices: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(10) },
  devicesIcon: { width: moderateScale(50), height: moderateScale(22) },
  devicesText: { color: color.white, fontSize: moderateScale(12) },

  noPlans: { height: Scale.screenHeight / 2 },
  allPlansButton: {
    alignSelf: 'center',
    marginVertical: moderateScale(12),
    paddingHorizontal: moderateScale(28),
  },

  availability: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(14),
    marginHorizontal: PAGE_MARGIN,
    marginVertical: moderateScale(18),
  },
  brand: { alignItems: 'center', gap: moderateScale(4) },
  logo: { width: moderateScale(100), height: moderateScale(18) },
  badge: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(4) },
  crown: { width: moderateScale(11), height: moderateScale(11) },
  badgeText: { color: color.warning, fontSize: moderateScale(9), letterSpacing: 1.5 },
  availabilityText: { flexShrink: 1, color: color.softText, fontSize: moderateScale(12) },
});
