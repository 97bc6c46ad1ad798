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
  /** "big" is for a page whose only purpose is this switch. */
  variant?: keyof typeof VARIANT_IMAGES;
};

const VARIANT_IMAGES = {
  default: { on: 'activeSwitch', off: 'defaultSwitch' },
  onWhite: { on: 'activeSwitch', off: 'switchOff' },
  big: { on: 'onSwtich', off: 'offSwitch' },
} as const;

/** A controlled switch without a visible label. */
export const SwitchButton = ({ label, value, onPress, variant = 'default' }: SwitchButtonProps) => (
  <Touchable
    accessibilityRole="switch"
    accessibilityLabel={label}
    aria-checked={value}
    hitSlop={10}
    onPress={onPress}
  >
    <Image
      source={IMAGES[VARIANT_IMAGES[variant][value ? 'on' : 'off']]}
      contentFit="contain"
      style={variant === 'big' ? styles.bigSwitch : styles.switch}
    />
  </Touchable>
);

const styles = StyleSheet.create({
  switch: { width: moderateScale(44), height: moderateScale(24) },
  bigSwitch: { width: moderateScale(52), height: moderateScale(28) },
});
