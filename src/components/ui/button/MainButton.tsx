import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { AppButton, type AppButtonProps } from './AppButton';

type MainButtonProps = Pick<AppButtonProps, 'text' | 'icon'> & {
  onPress: () => void;
  /** If false, the button is dark and disabled. */
  isEnabled?: boolean;
  /** For a way out, rather than the main step of the page. */
  isQuiet?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** The rounded ends of buttons that complete a page or pop-up. Buttons on cards and in bars have small corners. */
export const PILL_SHAPE = { borderRadius: moderateScale(28) };

/** A page's main button. For smaller ones, on cards and in bars, use `AppButton`. */
export const MainButton = ({
  text,
  icon,
  onPress,
  isEnabled = true,
  isQuiet = false,
  style,
}: MainButtonProps) => (
  <AppButton
    text={text}
    icon={icon}
    onClick={onPress}
    disabled={!isEnabled}
    buttonStyle={[styles.button, isQuiet && styles.quiet, !isEnabled && styles.off, style]}
    textStyle={[styles.text, isQuiet && styles.quietText, !isEnabled && styles.offText]}
  />
);

const styles = StyleSheet.create({
  button: { ...PILL_SHAPE, height: moderateScale(50), backgroundColor: color.accent },
  quiet: { borderWidth: 1, borderColor: color.accent, backgroundColor: color.field },
  off: { backgroundColor: color.raisedButton },
  text: { color: color.ink, fontSize: moderateScale(18) },
  quietText: { color: color.accent },
  offText: { color: color.captionText },
});
