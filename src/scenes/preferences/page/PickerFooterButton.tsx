import { StyleSheet, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { AppButton } from '@/components/ui/button/AppButton';
import type { FontStyle } from '@/components/ui/text/AppText';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

type PickerFooterButtonProps = {
  text: string;
  onPress: () => void;
  fontStyle?: FontStyle;
  textStyle?: StyleProp<TextStyle>;
  buttonStyle?: StyleProp<ViewStyle>;
  /** Shows the forward arrow. */
  icon?: boolean;
};

export const PickerFooterButton = ({
  onPress,
  textStyle,
  buttonStyle,
  ...button
}: PickerFooterButtonProps) => (
  <AppButton
    {...button}
    onClick={onPress}
    textStyle={[styles.label, textStyle]}
    buttonStyle={[styles.button, buttonStyle]}
  />
);

const styles = StyleSheet.create({
  button: { height: moderateScale(55), borderRadius: moderateScale(28), backgroundColor: color.pink },
  label: { color: color.white, fontSize: moderateScale(18), textAlign: 'center' },
});
