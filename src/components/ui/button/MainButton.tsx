import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { AppButton, type AppButtonProps } from './AppButton';

type MainButtonProps = Pick<AppButtonProps, 'text' | 'icon'> & {
  onPress: () => void;
  /** If false, the button is dark and disabled. */
  isEnabled?: boolean;
  /** For a less important action than the page's main one. */
  isSecondary?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** For the main buttons of pages and pop-ups. Buttons on cards and in bars have only slightly rounded corners. */
export const ROUNDED_ENDS = { borderRadius: moderateScale(28) };

/** A page's main button. For smaller ones, on cards and in bars, use `AppButton`. */
export const MainButton = ({
  text,
  icon,
  onPress,
  isEnabled = true,
  isSecondary = false,
  style,
}: MainButtonProps) => (
  <AppButton
    text={text}
    icon={icon}
    onClick={onPress}
    disabled={!isEnabled}
    buttonStyle={[styles.button, isSecondary && styles.secondary, !isEnabled && styles.disabled, style]}
    textStyle={[styles.text, isSecondary && styles.secondaryText, !isEnabled && styles.disabledText]}
  />
);

const styles = StyleSheet.create({
  button: { ...ROUNDED_ENDS, height: moderateScale(50), backgroundColor: color.accent },
  secondary: { borderWidth: 1, borderColor: color.accent, backgroundColor: color.field },
  disabled: { backgroundColor: color.raisedButton },
  text: { color: color.black, fontSize: moderateScale(18) },
  secondaryText: { color: color.accent },
  disabledText: { color: color.captionText },
});
