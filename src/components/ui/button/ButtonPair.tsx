import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { AppButton } from './AppButton';
import { PILL } from './MainButton';

type Way = { text: string; onPress: () => void };

type ButtonPairProps = {
  /** The way out, such as "Skip". */
  quiet: Way;
  /** The offered step. `isAlarming` if it takes something away. */
  main: Way & { isAlarming?: boolean };
  style?: StyleProp<ViewStyle>;
};

/** Two buttons side by side, at the bottom of a white card or page. */
export const ButtonPair = ({ quiet, main, style }: ButtonPairProps) => (
  <View style={[styles.pair, style]}>
    <AppButton
      text={quiet.text}
      onClick={quiet.onPress}
      buttonStyle={[styles.button, styles.quiet]}
      textStyle={styles.text}
    />
    <AppButton
      text={main.text}
      onClick={main.onPress}
      buttonStyle={[styles.button, main.isAlarming && styles.alarming]}
      textStyle={[styles.text, main.isAlarming && styles.alarmingText]}
    />
  </View>
);

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: 14 },
  button: {
    ...PILL,
    flex: 1,
    height: 'auto',
    minHeight: moderateScale(46),
    paddingVertical: moderateScale(4),
    paddingHorizontal: 0,
    backgroundColor: color.accent,
  },
  quiet: { borderWidth: 1, borderColor: color.ink, backgroundColor: color.white },
  alarming: { backgroundColor: color.alarmOnWhite },
  text: { color: color.ink, fontSize: moderateScale(14), textAlign: 'center' },
  alarmingText: { color: color.white },
});
