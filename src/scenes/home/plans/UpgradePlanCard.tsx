import { StyleSheet } from 'react-native';
import { UpgradeLabel } from '@/components/plan/UpgradeLabel';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';

export function UpgradePlanCard() {
  const navigation = useAppNavigation();
  return (
    <Touchable onPress={() => navigation.navigate('MySubscription')} style={styles.card}>
      <Image source={IMAGES.upgradeBG} contentFit="cover" style={StyleSheet.absoluteFill} />
      <AppText text={UI_TEXT.upgradeYourPlanDisc} fontStyle="medium" style={styles.text} />
      <UpgradeLabel />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    height: moderateScale(80),
    marginHorizontal: PAGE_MARGIN,
    marginTop: moderateScale(10),
    marginBottom: moderateScale(16),
    padding: 15,
    overflow: 'hidden',
    borderRadius: moderateScale(6),
    backgroundColor: '#261748',
  },
  text: { flex: 1, color: color.white, fontSize: 16 },
});
