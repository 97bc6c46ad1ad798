import { StyleSheet, View } from 'react-native';
import { isActivePlan, isAutoRenewing } from '@/account/plans/planStatus';
import { useUserPlans } from '@/account/plans/userPlans';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { PageContainer } from '@/components/page/PageContainer';
import { AppButton } from '@/components/ui/button/AppButton';
import { ROUNDED_ENDS } from '@/components/ui/button/MainButton';
import { AppText } from '@/components/ui/text/AppText';
import { ServiceLogo } from '@/components/service/ServiceLogo';
import { getLogoRowAccessibilityProps } from '@/components/service/getLogoRowAccessibilityProps';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { formatPlanDate } from './formatPlanDate';

const BENEFITS = [
  'Share with friends and family and stream on upto 2 devices',
  'Enjoy premium video and audio quality',
];

/** What the user's plan includes, and a button to cancel it if it renews. */
export function SubscriptionManageScreen() {
  const navigation = useAppNavigation();
  const { plan: openedPlan = {} } = usePageParams<'SubscriptionManage'>();
  // Use the latest record, because the plan may have been cancelled since the page was opened. Right after the user
  // gets a free pack, the page opens with the record of the pack on sale, which has no subscription ID.
  const plan =
    useUserPlans().find(
      ({ plan_code, subscription_id }) =>
        plan_code === openedPlan.plan_code &&
        (!openedPlan.subscription_id || subscription_id === openedPlan.subscription_id),
    ) ?? openedPlan;
  const { name = '', plan_code, providers = [], purchase_date, expiry, isOverdue } = plan;
  const isRenewing = isAutoRenewing(plan);
  const isExpiring = isActivePlan(plan) && !isRenewing;

  const openCancellation = () => {
    analyticsTracker.track('cancel_membership_page_activity', {
      eventAction: 'initial_cancel_cta_click',
      eventLabel: name,
      eventValue: plan_code ?? '',
    });
    navigation.push('CancelSubscription', { plan });
  };
  return (
    <PageContainer
      title={UI_TEXT.manageSubscription}
      textTransform="none"
      translucent
      containerStyle={styles.page}
    >
      <View style={styles.content}>
        <AppText text={UI_TEXT.youHaveSubscribedTo} style={styles.headline}>
          <AppText text={name} fontStyle="bold" style={null} />.
        </AppText>
        <AppText text={UI_TEXT.youCanStream} style={styles.text}>
          <AppText text=" 10000+ " fontStyle="bold" style={null} />
          {UI_TEXT.titlesAcrossText}
        </AppText>
        <View {...getLogoRowAccessibilityProps(providers)} style={styles.services}>
          {providers.map((service, index) => (
            <ServiceLogo
              key={service._id ?? index}
              service={service}
              contentFit="fill"
              style={styles.serviceLogo}
            />
          ))}
        </View>
        <AppText text={UI_TEXT.alongWiththisText} fontStyle="bold" style={styles.text} />
        {BENEFITS.map((benefit) => (
          <AppText key={benefit} text={`- ${benefit}`} style={styles.text} />
        ))}
        {!!purchase_date && isRenewing && (
          <AppText
            text={`This pack was purchased on ${formatPlanDate(purchase_date)} and ${isOverdue ? 'could not be renewed' : 'will be auto-renewed'}${expiry ? ` on ${formatPlanDate(expiry)}` : ''}.`}
            style={[styles.text, styles.dates]}
          />
        )}
        {isExpiring && !!expiry && (
          <AppText
            text={`You can watch until ${formatPlanDate(expiry)}.`}
            style={[styles.text, styles.dates]}
          />
        )}
      </View>
      {!!plan_code && isRenewing && (
        <AppButton
          text={UI_TEXT.cancelMembership}
          onClick={openCancellation}
          buttonStyle={styles.cancelButton}
          textStyle={styles.cancelButtonText}
        />
      )}
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  page: { paddingBottom: moderateScale(51) },
  content: { flex: 1, gap: moderateScale(12), padding: moderateScale(20) },
  headline: { color: color.white, fontSize: moderateScale(18), lineHeight: moderateScale(26) },
  text: { color: color.softText, fontSize: moderateScale(14), lineHeight: moderateScale(21) },
  services: { flexDirection: 'row', flexWrap: 'wrap', columnGap: '2%', rowGap: moderateScale(8) },
  serviceLogo: { width: '30.5%', maxWidth: 100, aspectRatio: 100 / 56, borderRadius: 6 },
  dates: { marginTop: moderateScale(8) },
  cancelButton: {
    ...ROUNDED_ENDS,
    alignSelf: 'center',
    minWidth: 167,
    height: 40,
    borderWidth: 1,
    borderColor: color.softText,
    backgroundColor: 'transparent',
  },
  cancelButtonText: { color: color.white, fontSize: 14 },
});
