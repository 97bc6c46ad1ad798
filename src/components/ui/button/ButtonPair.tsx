import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { AppButton } from './AppButton';
import { ROUNDED_ENDS } from './MainButton';

type ButtonAction = { text: string; onPress: () => void };

type ButtonPairProps = {
  secondary: ButtonAction;
  /** Set `isDestructive` if it makes the user lose something. */
  primary: ButtonAction & { isDestructive?: boolean };
  style?: StyleProp<ViewStyle>;
};

/** Two buttons side by side, at the bottom of a white card or page. */
export const ButtonPair = ({ secondary, primary, style }: ButtonPairProps) => (
  <View style={[styles.pair, style]}>
    <AppButton
      text={secondary.text}
      onClick={secondary.onPress}
      buttonStyle={[styles.button, styles.secondary]}
      textStyle={styles.text}
    />
    <AppButton
      text={primary.text}
      onClick={primary.onPress}
      buttonStyle={[styles.button, primary.isDestructive && styles.destructive]}
      textStyle={[styles.text, primary.isDestructive && styles.destructiveText]}
    />
  </View>
);

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: 14 },
  button: {
    ...ROUNDED_ENDS,
    flex: 1,
    height: 'auto',
    minHeight: moderateScale(46),
    paddingVertical: moderateScale(4),
    paddingHorizontal: 0,
    backgroundColor: color.accent,
  },
  secondary: { borderWidth: 1, borderColor: color.black, backgroundColor: color.white },
  destructive: { backgroundColor: color.errorOnWhite },
  text: { color: color.black, fontSize: moderateScale(14), textAlign: 'center' },
  destructiveText: { color: color.white },
});
