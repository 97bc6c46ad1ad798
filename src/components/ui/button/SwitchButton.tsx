import { StyleSheet } from 'react-native';
import { Image } from '@/platform/Image';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { Touchable } from './Touchable';

type SwitchButtonProps = {
  /** What a screen reader calls it. */
  label: string;
  value: boolean;
  onPress?: () => void;
};

/** A switch without its label. It turns when its owner hands over the new value. */
export const SwitchButton = ({ label, value, onPress }: SwitchButtonProps) => (
  <Touchable
    accessibilityRole="switch"
    accessibilityLabel={label}
    aria-checked={value}
    hitSlop={10}
    onPress={onPress}
  >
    <Image
      source={value ? IMAGES.activeSwitch : IMAGES.defaultSwitch}
      contentFit="contain"
      style={styles.switch}
    />
  </Touchable>
);

const styles = StyleSheet.create({
  switch: { width: moderateScale(44), height: moderateScale(24) },
});
