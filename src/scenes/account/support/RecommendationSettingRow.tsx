import { StyleSheet, View } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { SwitchButton } from '@/components/ui/button/SwitchButton';
import type { RecommendationOption } from '@/store/types';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

type RecommendationSettingRowProps = {
  item: RecommendationOption;
  handleSwitchSelection: (item: RecommendationOption) => void;
};

export const RecommendationSettingRow = ({ item, handleSwitchSelection }: RecommendationSettingRowProps) => (
  <View style={styles.row}>
    <View style={styles.labels}>
      <AppText text={item.title} fontStyle="semiBold" style={styles.label} />
      <AppText text={item.description} fontStyle="light" style={styles.description} />
    </View>
    <SwitchButton label={item.title} value={item.selected} onPress={() => handleSwitchSelection(item)} />
  </View>
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    marginTop: moderateScale(16),
    paddingLeft: moderateScale(32),
  },
  labels: { flex: 1, marginRight: moderateScale(16) },
  label: { color: color.white, fontSize: moderateScale(14) },
  description: {
    marginTop: moderateScale(4),
    color: color.softText,
    fontSize: moderateScale(12),
    lineHeight: moderateScale(17),
  },
});
