import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useIsSignedIn } from '@/account/currentUser';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { FREE_PACK } from '@/constants/planCodes';
import { Image } from '@/platform/Image';
import type { RootState } from '@/store/rootReducers';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { wholeDaysUntil } from '@/utils/dates';
import { usePageState, useTitlePage } from '../TitlePageContext';

/** Tells how long the free pack still plays this title. */
export function FreeTrialExpiryNote() {
  const page = useTitlePage();
  const title = usePageState(({ titleData }) => titleData);
  const hasOffer = usePageState(({ cheapestPlan, access }) => !!cheapestPlan && access !== 'needsBiggerPlan');
  const isLogin = useIsSignedIn();
  const plan = useSelector((state: RootState) => state.plansReducer.mySubscriptionPlans[0]);

  const daysLeft = wholeDaysUntil(plan?.expiry);
  const service = (title.where_to_watch?.[0] ?? page.params().providerName)?.provider?.name;
  const isCarried = !!title.where_to_watch && plan?.providers?.some(({ name }) => name === service);
  if (!isLogin || plan?.plan_code !== FREE_PACK || !hasOffer || daysLeft < 0 || !isCarried) return null;

  return (
    <View style={styles.row}>
      <Image source={IMAGES.information} contentFit="contain" style={styles.icon} />
      <AppText
        text={`${UI_TEXT.freeTrailExpireText} ${daysLeft} ${daysLeft === 1 ? 'Day' : 'Days'}`}
        style={styles.text}
      />
      <View style={styles.separator} />
      <Touchable
        hitSlop={moderateScale(10)}
        onPress={() => page.navigation.navigate('SubscriptionPlanPage')}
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
