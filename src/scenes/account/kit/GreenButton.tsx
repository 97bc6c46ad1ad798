import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { AppButton } from '@/components/ui/button/AppButton';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

type GreenButtonProps = {
  text: string;
  onPress: () => void;
  /** What is still missing keeps it dark. */
  isOn?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** The step that an account page is there for. */
export const GreenButton = ({ text, onPress, isOn = true, style }: GreenButtonProps) => (
  <AppButton
    text={text}
    fontStyle="bold"
    onClick={onPress}
    disabled={!isOn}
    buttonStyle={[styles.button, !isOn && styles.off, style]}
    textStyle={[styles.text, !isOn && styles.offText]}
  />
);

const styles = StyleSheet.create({
  button: { height: moderateScale(50), borderRadius: moderateScale(25), backgroundColor: color.accent },
  off: { backgroundColor: '#301961' },
  text: { color: color.ink, fontSize: moderateScale(18) },
  offText: { color: color.captionText },
});
