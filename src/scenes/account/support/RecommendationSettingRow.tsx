import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { AppText } from '@/components/ui/AppText';
import { Image } from '@/platform/Image';
import type { RecommendationOption } from '@/store/types';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';

type RecommendationSettingRowProps = {
  item: RecommendationOption;
  handleSwitchSelection: (item: RecommendationOption) => void;
};

export const RecommendationSettingRow = ({ item, handleSwitchSelection }: RecommendationSettingRowProps) => (
  <View style={styles.row}>
    <View style={styles.texts}>
      <AppText text={item.title} fontStyle="semiBold" style={styles.title} />
      <AppText text={item.description} fontStyle="light" style={styles.description} />
    </View>
    <TouchableOpacity
      accessibilityRole="switch"
      accessibilityLabel={item.title}
      aria-checked={item.selected}
      hitSlop={12}
      onPress={() => handleSwitchSelection(item)}
    >
      <Image
        source={item.selected ? IMAGES.activeSwitch : IMAGES.defaultSwitch}
        contentFit="contain"
        style={styles.switch}
      />
    </TouchableOpacity>
  </View>
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    marginTop: moderateScale(16),
    paddingLeft: moderateScale(32),
  },
  texts: { flex: 1, marginRight: moderateScale(16) },
  title: { color: color.white, fontSize: moderateScale(14) },
  description: {
    marginTop: moderateScale(4),
    color: color.lightPurpleTextColor,
    fontSize: moderateScale(12),
    lineHeight: moderateScale(17),
  },
  switch: { width: moderateScale(44), height: moderateScale(24) },
});
