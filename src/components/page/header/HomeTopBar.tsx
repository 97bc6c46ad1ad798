import { memo } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { isPlanStillLoading, useActivePlan } from '@/account/plans/useActivePlan';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { reportSubscriptionStep } from '@/analytics/subscriptionJourney';
import { Touchable } from '@/components/ui/button/Touchable';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { AppText } from '@/components/ui/text/AppText';
import { getPlanChip } from '@/components/plan/planChip';

/**
 * Shows the logo, and next to it the name of the user's paid plan or a "Subscribe" button. Users with a free pack also
 * see how many days are left. While a subscriber's plan is loading, the button stays hidden.
 */
export const HomeTopBar = memo(function HomeTopBar() {
  const navigation = useAppNavigation();
  const chip = getPlanChip(useActivePlan(), Date.now());
  const isPlanLoading = useSelector(isPlanStillLoading);

  const openPlans = () => {
    reportSubscriptionStep('subscription_journey_started', 'top_of_screen', {
      eventLabel: '',
      eventValue: '',
    });
    navigation.navigate('SubscriptionPlanPage');
  };

  const openMyPlan = (name: string, code: string) => {
    analyticsTracker.track('my_subscription_page_visited', {
      eventAction: '/top_of_screen',
      eventLabel: name,
      eventValue: code,
    });
    navigation.navigate('MySubscription');
  };

  return (
    <View style={styles.bar}>
      <Touchable
        accessibilityLabel="Strimzo home"
        hitSlop={5}
        onPress={() => navigation.navigate('HomeScreen')}
      >
        <Image source={IMAGES.homeLogo} contentFit="fill" style={styles.logo} />
      </Touchable>
      {chip.kind === 'freePack' && (
        <View>
          <AppText text={UI_TEXT.freeTrialUpperCaseText} style={styles.freePack} />
          <AppText
            text={`${chip.daysLeft} ${chip.daysLeft === 1 ? 'DAY' : 'DAYS'} ${UI_TEXT.toGo.toUpperCase()}`}
            style={[styles.freePack, styles.daysLeft]}
          />
        </View>
      )}
      {chip.kind === 'plan' && (
        <Chip style={styles.plan} onPress={() => openMyPlan(chip.name, chip.code)}>
          <AppText text={chip.name} numberOfLines={1} style={styles.planName} />
        </Chip>
      )}
      {chip.kind !== 'plan' && !isPlanLoading && (
        <Chip style={styles.subscribe} onPress={openPlans}>
          <AppText text={UI_TEXT.subscribe} style={styles.subscribeText} />
        </Chip>
      )}
    </View>
  );
});

type ChipProps = { style: ViewStyle; onPress: () => void; children: React.ReactNode };

const Chip = ({ style, onPress, children }: ChipProps) => (
  <Touchable hitSlop={13} onPress={onPress} style={[styles.chip, style]}>
    {children}
  </Touchable>
);

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-start', gap: moderateScale(10) },
  logo: { width: moderateScale(30), height: moderateScale(30) },
  freePack: { color: color.white, fontSize: 12, fontFamily: 'IBMPlexSans-Bold' },
  daysLeft: { color: color.highlight },
  chip: {
    height: moderateScale(19),
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: moderateScale(8),
    borderRadius: 3,
  },
  /** Truncates long names before they reach the profile button. */
  plan: { flexShrink: 1, marginRight: moderateScale(10), backgroundColor: '#FF2F68' },
  planName: { color: color.white, fontSize: moderateScale(11), fontFamily: Typography.FONT_FAMILY_MEDIUM },
  subscribe: { backgroundColor: color.accent },
  subscribeText: {
    color: color.black,
    fontSize: moderateScale(10),
    fontFamily: Typography.FONT_FAMILY_MEDIUM,
  },
});
