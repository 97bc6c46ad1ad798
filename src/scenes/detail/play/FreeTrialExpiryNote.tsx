import { StyleSheet, View } from 'react-native';
import { useIsSignedIn } from '@/account/currentUser';
import { isFreePack } from '@/account/plans/isFreePack';
import { useActivePlan } from '@/account/plans/useActivePlan';
import { usePlanCoverage } from '@/account/plans/usePlanCoverage';
import { openPlansForTitle } from '@/components/plan/openPlan';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { getDaysUntil } from '@/utils/dates';
import { formatCount } from '@/utils/values';
import { usePageState, useTitlePage } from '../TitlePageContext';

/** Says how much longer the free pack covers this title. */
export function FreeTrialExpiryNote() {
  const page = useTitlePage();
  const isInUserPlan = usePageState(({ access }) => access === 'inPlan');
  const { plansToBuy } = usePlanCoverage(usePageState(({ titleData }) => titleData));
  const isSignedIn = useIsSignedIn();
  const plan = useActivePlan();

  const daysLeft = getDaysUntil(plan?.expiry);
  if (!isSignedIn || !isFreePack(plan) || !isInUserPlan || !plansToBuy.length || daysLeft < 0) return null;

  return (
    <View style={styles.row}>
      <Image source={IMAGES.information} contentFit="contain" style={styles.icon} />
      <AppText text={`${UI_TEXT.freeTrailExpireText} ${formatCount(daysLeft, 'Day')}`} style={styles.text} />
      <View style={styles.separator} />
      <Touchable
        hitSlop={moderateScale(10)}
        onPress={() => openPlansForTitle(page.navigation, page.getState().titleData)}
        style={styles.link}
      >
        <Image source={IMAGES.crown2} contentFit="contain" style={styles.icon} />
        <AppText text={UI_TEXT.buyPlanText} fontStyle="semiBold" style={styles.linkText} />
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  icon: { width: moderateScale(16), height: moderateScale(16), marginRight: moderateScale(6) },
  text: { flexShrink: 1, color: color.white, fontSize: moderateScale(13) },
  separator: {
    width: 1,
    height: moderateScale(16),
    marginHorizontal: moderateScale(12),
    backgroundColor: color.captionText,
  },
  link: { flexDirection: 'row', alignItems: 'center' },
  linkText: { color: color.activeText, fontSize: moderateScale(13) },
});
