import { StyleSheet, View, type StyleProp, type TextStyle } from 'react-native';
import { AppText } from '@/components/ui/text/AppText';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';

type TitleScoreCardProps = {
  rating: number;
  /** Applies to the score and its label. */
  textStyle?: StyleProp<TextStyle>;
};

/** The critics' score of a title. */
export const TitleScoreCard = ({ rating, textStyle }: TitleScoreCardProps) => (
  <View style={styles.row}>
    <AppText text={formatScore(rating)} fontStyle="bold" style={[styles.score, textStyle]} />
    <AppText text={UI_TEXT.criticsScore} fontStyle="medium" style={[styles.label, textStyle]} />
  </View>
);

/** Rounds the score to one decimal. `toFixed` alone would round 7.25 up, but 8.35 down. */
const formatScore = (score: number) => (Math.round(Number((score * 10).toFixed(6))) / 10).toFixed(1);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  score: { color: color.activeText, fontSize: moderateScale(13) },
  label: { marginHorizontal: moderateScale(3.5), color: color.mutedText, fontSize: moderateScale(13) },
});
