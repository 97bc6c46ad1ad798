import { StyleSheet, View } from 'react-native';
import { openAllPlans } from '@/components/plan/openPlan';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import type { SubscriptionPlan } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { sharePlans } from '../sharePlans';
import { BlackCloseButton } from '../PlanPageLayout';

export function PlanDetailHeader({ plan }: { plan: SubscriptionPlan }) {
  const navigation = useAppNavigation();
  const params = usePageParams<'SubscriptionPlanDetail'>();
  const share = () =>
    void sharePlans('Watch More. Pay Less. Check our bundled subscription plan on Strimzo.', plan.plan_code);
  return (
    <View style={styles.row}>
      <AppText text={plan.name} fontStyle="bold" numberOfLines={2} heading="page" style={styles.name} />
      <Touchable hitSlop={8} onPress={() => openAllPlans(navigation, params)} style={styles.allPlansButton}>
        <AppText text={UI_TEXT.viewAllPlans} fontStyle="medium" style={styles.allPlansText} />
      </Touchable>
      <Touchable accessibilityLabel="Share" hitSlop={16} onPress={share}>
        <Image
          source={IMAGES.shareIcon}
          tintColor={color.black}
          contentFit="contain"
          style={styles.shareIcon}
        />
      </Touchable>
      <BlackCloseButton onPress={navigation.goBack} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(16),
    paddingHorizontal: moderateScale(20),
    paddingVertical: moderateScale(14),
  },
  name: { flex: 1, color: color.black, fontSize: moderateScale(20) },
  allPlansButton: {
    paddingHorizontal: moderateScale(10),
    paddingVertical: moderateScale(5),
    borderWidth: 1,
    borderColor: color.black,
    borderRadius: moderateScale(14),
  },
  allPlansText: { color: color.black, fontSize: moderateScale(12) },
  shareIcon: { width: moderateScale(18), height: moderateScale(18) },
});
