import { StyleSheet, View } from 'react-native';
import { MainButton } from '@/components/ui/button/MainButton';
import { moderateScale } from '@/theme/scale';

type AuthContinueButtonProps = {
  text: string;
  onPress: () => void;
  buttonEnable?: boolean;
  forwordIcon?: boolean;
};

export const AuthContinueButton = ({ text, onPress, buttonEnable, forwordIcon }: AuthContinueButtonProps) => (
  <View style={styles.container}>
    <MainButton text={text} onPress={onPress} isEnabled={buttonEnable} icon={forwordIcon} />
  </View>
);

const styles = StyleSheet.create({
  container: { marginTop: moderateScale(21), marginBottom: moderateScale(22) },
});
