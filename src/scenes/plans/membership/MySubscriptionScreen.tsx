import { StyleSheet, View } from 'react-native';
import { isFreePack } from '@/account/plans/isFreePack';
import { isActivePlan } from '@/account/plans/planStatus';
import { findActivePlan } from '@/account/plans/planCoverage';
import { combinePlansToReplace } from '@/account/purchase/planSwitch';
import { useMissingPlanMessages } from '@/account/purchase/purchase';
import { PlanSwitchBillingNote } from '@/components/plan/AppleBillingNote';
import { openAllPlans } from '@/components/plan/openPlan';
import { ErrorView } from '@/components/page/error/ErrorView';
import { PageContainer } from '@/components/page/PageContainer';
import { MainButton } from '@/components/ui/button/MainButton';
import { AppText } from '@/components/ui/text/AppText';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import type { SubscriptionPlan, TitleRecord, UserSubscription } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { formatPrice } from '@/utils/price';
import { SELECTABLE_TEXT_PROPS } from '../selectableTextProps';
import { UserPlanCard } from './UserPlanCard';
import { PlanOfferCard } from './PlanOfferCard';
import { useMyPlans } from './useMyPlans';

/** The user's plans, and plans that they can buy or switch to. */
export function MySubscriptionScreen() {
  const {
    status,
    plans: userPlans,
    hasMatchingOffers,
    matchingOffersHeading,
    titleToWatch,
    offers,
    tryAgain,
  } = useMyPlans();
  const paymentMessages = useMissingPlanMessages();
  const planCards = userPlans.map((plan, index) => (
    <UserPlanCard key={plan.subscription_id ?? index} plan={plan} userPlans={userPlans} />
  ));
  return (
    <PageContainer title="My Subscription" translucent containerStyle={styles.page}>
      {paymentMessages.map((message) => (
        <AppText key={message} text={message} textProps={SELECTABLE_TEXT_PROPS} style={styles.message} />
      ))}
      {status === 'failed' && <ErrorView errorKey="mysubscriptionerror" handleTryAgain={tryAgain} />}
      {status === 'loading' && <SkeletonBlock wrapperStyle={styles.skeleton} />}
      {status === 'loaded' && userPlans.length === 0 && !hasMatchingOffers && <NoPlan />}
      {!hasMatchingOffers && planCards}
      {isFreePack(userPlans[0]) && !isActivePlan(userPlans[0]) && (
        <AppText text={UI_TEXT.expireDesc} style={styles.message} />
      )}
      {status === 'loaded' && (
        <Offers
          plans={offers}
          userPlans={userPlans}
          matchingOffersHeading={matchingOffersHeading}
          titleToWatch={titleToWatch}
        />
      )}
      {/* Users who came for a title or service see the plans that include it above their own. */}
      {hasMatchingOffers && planCards}
    </PageContainer>
  );
}

type OffersProps = {
  plans: SubscriptionPlan[];
  userPlans: UserSubscription[];
  matchingOffersHeading?: string;
  titleToWatch?: TitleRecord;
};

function Offers({ plans, userPlans, matchingOffersHeading, titleToWatch }: OffersProps) {
  const navigation = useAppNavigation();
  const params = usePageParams<'MySubscription'>();
  if (plans.length === 0 && userPlans.length === 0) return null;
  const { currency_symbol = '', plan_discount } = plans[0] ?? {};
  const upgradesHeading = `${UI_TEXT.upgradeYourPlanText}${currency_symbol}${formatPrice(plan_discount?.price_after_discount)}`;
  return (
    <>
      {plans.length > 0 && (
        <AppText
          text={matchingOffersHeading ?? upgradesHeading}
          heading="section"
          fontStyle="bold"
          style={styles.heading}
        />
      )}
      {plans.map((plan, index) => (
        <PlanOfferCard
          key={plan.plan_code ?? index}
          plan={plan}
          planToReplace={combinePlansToReplace(userPlans, plan)}
          titleToWatch={titleToWatch}
        />
      ))}
      {plans.length > 0 && (
        <PlanSwitchBillingNote currentPlan={findActivePlan(userPlans)} style={styles.appleNote} />
      )}
      <MainButton
        isSecondary
        text={UI_TEXT.viewAllPlans}
        onPress={() => openAllPlans(navigation, params)}
        style={styles.allPlansButton}
      />
    </>
  );
}

function NoPlan() {
  const navigation = useAppNavigation();
  const params = usePageParams<'MySubscription'>();
  return (
    <View style={styles.noPlan}>
      <Image source={IMAGES.mySubsPopcorn} contentFit="contain" style={styles.popcorn} />
      <AppText text="You don’t have a plan yet" fontStyle="bold" style={styles.noPlanHeading} />
      <AppText text={UI_TEXT.watchMoreIntroText} style={styles.noPlanText} />
      <MainButton
        text={UI_TEXT.viewAllPlans}
        onPress={() => openAllPlans(navigation, params)}
        style={styles.noPlanButton}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { paddingHorizontal: PAGE_MARGIN },
  skeleton: { width: '100%', height: moderateScale(180), borderRadius: moderateScale(12) },
  message: {
    marginVertical: moderateScale(10),
    color: color.white,
    fontSize: moderateScale(15),
    lineHeight: moderateScale(22),
    textAlign: 'center',
  },
  heading: {
    marginTop: moderateScale(14),
    marginBottom: moderateScale(12),
    color: color.white,
    fontSize: moderateScale(16),
  },
  appleNote: { color: color.softText, fontSize: moderateScale(12), lineHeight: moderateScale(17) },
  allPlansButton: { alignSelf: 'center', width: moderateScale(200), marginVertical: moderateScale(14) },
  noPlan: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: moderateScale(10) },
  popcorn: { width: moderateScale(120), height: moderateScale(150) },
  noPlanHeading: { color: color.white, fontSize: moderateScale(20) },
  noPlanText: {
    maxWidth: moderateScale(260),
    color: color.softText,
    fontSize: moderateScale(14),
    textAlign: 'center',
  },
  noPlanButton: { width: moderateScale(200), marginTop: moderateScale(10) },
});
