import { StyleSheet, View } from 'react-native';
import { UpgradeLabel } from '@/components/plan/UpgradeLabel';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import type { ProviderRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { getPartnerIconUrl } from './getPartnerIconUrl';

type PartnerUpgradeCardProps = { title: string; partner: ProviderRecord; onPress: () => void };

/** Suggests an upgrade to users whose plan doesn't include the partner. */
export function PartnerUpgradeCard({ title: partnerName, partner, onPress }: PartnerUpgradeCardProps) {
  return (
    <Touchable onPress={onPress} style={styles.card}>
      <Image source={IMAGES.group23076} contentFit="cover" style={StyleSheet.absoluteFill} />
      <Image source={getPartnerIconUrl(partner)} contentFit="contain" style={styles.logo} />
      <View style={styles.content}>
        <AppText text={UI_TEXT.upgradeYourPlanText} fontStyle="bold" style={styles.text} />
        <View style={styles.row}>
          <AppText text={partnerName} fontStyle="bold" style={[styles.text, styles.name]} />
          <UpgradeLabel />
        </View>
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(12),
    height: moderateScale(105),
    marginHorizontal: PAGE_MARGIN,
    marginTop: moderateScale(10),
    marginBottom: moderateScale(16),
    padding: moderateScale(12),
    overflow: 'hidden',
    borderRadius: moderateScale(8),
  },
  logo: { width: moderateScale(75), height: '100%', borderRadius: moderateScale(6) },
  content: { flex: 1, gap: moderateScale(6) },
  text: { color: color.white, fontSize: moderateScale(14) },
  row: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(8) },
  name: { flex: 1 },
});
