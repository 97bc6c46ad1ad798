import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { AppText } from './AppText';

type LabeledToggleProps = {
  title: string;
  /** What a screen reader calls it, where several switches of a page have the same title. */
  spokenTitle?: string;
  value?: boolean;
  onChangeValue?: () => void;
};

/** A switch with its label before it. It turns when its owner hands over the new value. */
export const LabeledToggle = ({
  title,
  spokenTitle = title,
  value = false,
  onChangeValue,
}: LabeledToggleProps) => (
  <View style={styles.row}>
    <AppText text={title} style={styles.label} />
    <TouchableOpacity
      accessibilityRole="switch"
      accessibilityLabel={spokenTitle}
      aria-checked={value}
      hitSlop={10}
      onPress={onChangeValue}
    >
      <Image
        source={value ? IMAGES.activeSwitch : IMAGES.defaultSwitch}
        contentFit="contain"
        style={styles.switch}
      />
    </TouchableOpacity>
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  label: {
    marginRight: moderateScale(8),
    color: color.lightPurpleTextColor2,
    fontSize: moderateScale(12),
  },
  switch: { width: moderateScale(44), height: moderateScale(24) },
});
