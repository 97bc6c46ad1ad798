import { StyleSheet, View } from 'react-native';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { AppText } from '../text/AppText';
import { SwitchButton } from './SwitchButton';

type LabeledToggleProps = {
  title: string;
  /** The label for screen readers, if several switches on a page have the same title. */
  accessibilityLabel?: string;
  value?: boolean;
  onChangeValue: () => void;
};

export const LabeledToggle = ({
  title,
  accessibilityLabel = title,
  value = false,
  onChangeValue,
}: LabeledToggleProps) => (
  <View style={styles.row}>
    <AppText text={title} textProps={{ 'aria-hidden': true }} style={styles.label} />
    <SwitchButton label={accessibilityLabel} value={value} onPress={onChangeValue} />
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  label: {
    marginRight: moderateScale(8),
    color: color.captionText,
    fontSize: moderateScale(12),
  },
});
