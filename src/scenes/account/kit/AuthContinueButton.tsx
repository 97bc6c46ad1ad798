import { StyleSheet, View } from 'react-native';
import { AppButton } from '@/components/ui/button/AppButton';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

type AuthContinueButtonProps = {
  text: string;
  onPress: () => void;
  buttonEnable?: boolean;
  /** Shows the arrow behind the text. */
  forwordIcon?: boolean;
};

export const AuthContinueButton = ({
  text,
  onPress,
  buttonEnable = true,
  forwordIcon = false,
}: AuthContinueButtonProps) => (
  <View style={styles.place}>
    <AppButton
      text={text}
      onClick={onPress}
      disabled={!buttonEnable}
      icon={forwordIcon}
      buttonStyle={[styles.button, !buttonEnable && styles.disabled]}
      textStyle={[styles.text, !buttonEnable && styles.disabledText]}
    />
  </View>
);

const styles = StyleSheet.create({
  place: { marginTop: moderateScale(21), marginBottom: moderateScale(22) },
  button: { height: moderateScale(50), borderRadius: moderateScale(25), backgroundColor: color.accent },
  disabled: { backgroundColor: '#301C5F' },
  text: { color: color.ink, fontSize: moderateScale(16) },
  disabledText: { color: '#A89ABF52' },
});
