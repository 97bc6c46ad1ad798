import { StyleSheet, View } from 'react-native';
import { color, faded } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { AppText } from './text/AppText';

/** The Strimzo score on a poster. */
export const ScoreChip = ({ score }: { score: number | string }) => (
  <View style={styles.chip}>
    <AppText text={score} fontStyle="medium" style={styles.score} />
  </View>
);

const styles = StyleSheet.create({
  chip: {
    alignItems: 'center',
    justifyContent: 'center',
    minWidth: moderateScale(27),
    height: moderateScale(19),
    paddingHorizontal: moderateScale(4),
    borderRadius: moderateScale(4),
    backgroundColor: faded(color.background, 0.8),
  },
  score: { color: color.activeText, fontSize: moderateScale(13) },
});
