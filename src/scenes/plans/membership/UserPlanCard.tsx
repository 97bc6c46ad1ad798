import { StyleSheet, View } from 'react-native';
import { isFreePack } from '@/account/plans/isFreePack';
import { isActivePlan, isAutoRenewing } from '@/account/plans/planStatus';
import { usePlansOnSale } from '@/account/plans/plansOnSale';
import { findActivePlans, isSamePlan } from '@/account/plans/planCoverage';
import { findSameRenewingPlan } from '@/account/purchase/planSwitch';
import { AppleBillingNote } from '@/components/plan/AppleBillingNote';
import { openPlan } from '@/components/plan/openPlan';
import { AppButton } from '@/components/ui/button/AppButton';
import { AppText } from '@/components/ui/text/AppText';
import type { UserSubscription } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { getRenewalText } from '../getRenewalText';
import { formatPlanDate } from './formatPlanDate';
import { PlanServices } from './PlanServices';

type StatusDisplay = { badge: string; badgeColor: string; dateLabel: string; canManage?: boolean };

const ACTIVE = { badge: 'Active', badgeColor: color.accent, canManage: true };

/** Keyed by the server's plan statuses, plus our own `free` and `overdue`. */
const STATUS_DISPLAYS: Record<string, StatusDisplay> = {
  live: { ...ACTIVE, dateLabel: 'Renews on' },
  free: { ...ACTIVE, dateLabel: 'Ends on' },
  overdue: {
    badge: 'Renewal failed',
    badgeColor: color.warning,
    dateLabel: 'Could not be renewed on',
    canManage: true,
  },
  non_renewing: { badge: 'Not renewing', badgeColor: color.warning, dateLabel: 'You can watch until' },
  cancelled: { badge: 'Ended', badgeColor: '#FF8FA8', dateLabel: 'Ended on' },
};

type UserPlanCardProps = {
  plan: UserSubscription;
  /** All of the user's plans, including this one. */
  userPlans: UserSubscription[];
};

/** One of the user's plans. It may have ended. */
export function UserPlanCard({ plan, userPlans }: UserPlanCardProps) {
  const navigation = useAppNavigation();
  const { movieOrShowData: titleToWatch } = usePageParams<'MySubscription'>();
  const { name, expiry, cancellation_date, providers, isOverdue } = plan;
  const isFree = isFreePack(plan);
  // A plan may have expired before the server marks it as ended.
  const hasEnded = !isActivePlan(plan);
  const displayedStatus = hasEnded
    ? 'cancelled'
    : isFree
      ? 'free'
      : isOverdue
        ? 'overdue'
        : (plan.status ?? 'live');
  const { badge, badgeColor, dateLabel, canManage } =
    STATUS_DISPLAYS[displayedStatus] ?? STATUS_DISPLAYS.live;
  // Our server gives each user only one plan, so if there are two, one is from Apple. The records don't say which.
  const mayBeFromApple = findActivePlans(userPlans).length > 1 && isAutoRenewing(plan);
  const statusDate = (plan.status === 'cancelled' && cancellation_date) || expiry;
  const dateText = statusDate
    ? `${dateLabel} ${formatPlanDate(statusDate)}`
    : canManage && getRenewalText(plan);
  const planOnSale = usePlansOnSale().find((candidate) => isSamePlan(plan, candidate));
  return (
    <View style={styles.card}>
      <Image source={IMAGES.bgmysubs2x} style={StyleSheet.absoluteFill} />
      <View style={styles.header}>
        <AppText text={name} fontStyle="bold" numberOfLines={1} style={styles.name} />
        <View style={[styles.badge, { borderColor: badgeColor }]}>
          <AppText text={badge} fontStyle="medium" style={[styles.badgeText, { color: badgeColor }]} />
        </View>
      </View>
      {!!dateText && <AppText text={dateText} style={styles.note} />}
      <PlanServices services={providers} />
      {mayBeFromApple && <AppleBillingNote style={styles.note} />}
      {canManage && (
        <AppButton
          text={UI_TEXT.manageSubscription}
          onClick={() => navigation.push('SubscriptionManage', { plan })}
          buttonStyle={styles.button}
          textStyle={styles.buttonText}
        />
      )}
      {(hasEnded || isOverdue) && planOnSale && !isFree && !findSameRenewingPlan(userPlans, planOnSale) && (
        <AppButton
          text={UI_TEXT.restartSubscription}
          onClick={() => openPlan(navigation, planOnSale, titleToWatch)}
          buttonStyle={styles.button}
          textStyle={styles.buttonText}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    gap: moderateScale(10),
    marginBottom: moderateScale(14),
    padding: moderateScale(16),
    overflow: 'hidden',
    borderRadius: moderateScale(12),
    backgroundColor: color.raisedButton,
  },
  header: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(10) },
  name: { flex: 1, color: color.white, fontSize: moderateScale(20) },
  badge: { paddingHorizontal: moderateScale(10), borderWidth: 1, borderRadius: moderateScale(12) },
  badgeText: { fontSize: moderateScale(12), lineHeight: moderateScale(20) },
  note: { color: color.softText, fontSize: moderateScale(13) },
  button: {
    alignSelf: 'flex-start',
    height: moderateScale(40),
    marginTop: moderateScale(4),
    borderWidth: 1,
    borderColor: color.white,
    backgroundColor: 'transparent',
  },
  buttonText: { color: color.white, fontSize: moderateScale(14) },
});
