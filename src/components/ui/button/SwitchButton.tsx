import { StyleSheet } from 'react-native';
import { Image } from '@/platform/Image';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { Touchable } from './Touchable';

type SwitchButtonProps = {
  /** The label for screen readers. */
  label: string;
  value: boolean;
  onPress?: () => void;
  /** "big" is for a switch that is alone on its page. */
  look?: keyof typeof PICTURES;
};

const PICTURES = {
  usual: { on: 'activeSwitch', off: 'defaultSwitch' },
  onWhite: { on: 'activeSwitch', off: 'switchOff' },
  big: { on: 'onSwtich', off: 'offSwitch' },
} as const;

/** A switch without a visible label. It is controlled: `value` decides what it shows. */
export const SwitchButton = ({ label, value, onPress, look = 'usual' }: SwitchButtonProps) => (
  <Touchable
    accessibilityRole="switch"
    accessibilityLabel={label}
    aria-checked={value}
    hitSlop={10}
    onPress={onPress}
  >
    <Image
      source={IMAGES[PICTURES[look][value ? 'on' : 'off']]}
      contentFit="contain"
      style={look === 'big' ? styles.big : styles.switch}
    />
  </Touchable>
);

const styles = StyleSheet.create({
  switch: { width: moderateScale(44), height: moderateScale(24) },
  big: { width: moderateScale(52), height: moderateScale(28) },
});
