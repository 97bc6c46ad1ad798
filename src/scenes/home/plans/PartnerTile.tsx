import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { AppText } from '@/components/ui/AppText';
import type { RankingRow } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';

/** A partner's logo, or the way to a bigger plan. */
export function PartnerTile({ row: { provider, upgrade_plan } }: { row: RankingRow }) {
  const navigation = useAppNavigation();
  if (upgrade_plan)
    return (
      <TouchableOpacity
        accessibilityRole="button"
        activeOpacity={0.5}
        onPress={() => navigation.navigate('MySubscription')}
        style={styles.place}
      >
        <View style={[styles.tile, styles.upgrade]}>
          <Image
            source={IMAGES.subscriptionBottonIcon}
            tintColor={color.black}
            contentFit="contain"
            style={styles.icon}
          />
          <AppText text={UI_TEXT.upgradePlan} fontStyle="semiBold" style={styles.upgradeText} />
        </View>
      </TouchableOpacity>
    );
  return (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={provider?.name}
      activeOpacity={0.5}
      onPress={() => navigation.navigate('ChannelPartnerDetails', { partnerDetails: provider })}
      style={styles.place}
    >
      <Image source={provider?.logo_url} contentFit="contain" style={[styles.tile, styles.logo]} />
    </TouchableOpacity>
  );
}

const styles = StyleSheet.create({
  place: { marginHorizontal: 1 },
  tile: { width: 106, height: 60, borderRadius: 4 },
  logo: { marginRight: 4 },
  upgrade: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 5,
    backgroundColor: color.SearchFilterSelectedBg,
  },
  icon: { width: 19, height: 15 },
  upgradeText: { color: color.black, fontSize: moderateScale(12) },
});
