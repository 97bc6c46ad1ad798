import { StyleSheet, type StyleProp, type TextStyle } from 'react-native';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { AppText, type FontStyle } from '../text/AppText';
import { Touchable } from './Touchable';

export type LightTextButtonProps = {
  onPress: () => void;
  title?: string;
  /** Added to the title for screen readers, such as the section that "See All" belongs to. */
  screenReaderContext?: string;
  style?: StyleProp<TextStyle>;
  fontStyle?: FontStyle;
  disabled?: boolean;
};

/** The text alone is half as tall as a touch target should be. There is more free space above it than below. */
const HIT_SLOP = { top: 20, bottom: 13, left: 8, right: 8 };

export function LightTextButton({
  onPress,
  title,
  screenReaderContext,
  style,
  fontStyle,
  disabled = false,
}: LightTextButtonProps) {
  return (
    <Touchable
      accessibilityLabel={screenReaderContext ? `${title} ${screenReaderContext}` : undefined}
      hitSlop={HIT_SLOP}
      disabled={disabled}
      onPress={onPress}
      style={disabled && styles.disabled}
    >
      <AppText text={title} fontStyle={fontStyle || 'light'} style={[styles.text, style]} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  disabled: { opacity: 0.4 },
  text: { color: color.white, fontSize: moderateScale(14) },
});
