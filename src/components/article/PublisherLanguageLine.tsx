import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { CONTENT_PUBLISHERS } from '@/constants/publishers';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { AppText } from '@/components/ui/text/AppText';

type PublisherLanguageLineProps = { label?: string; publisher?: string; style?: StyleProp<ViewStyle> };

/**
 * Shows an article's kind or a review's language, followed by a dot and the publisher. If the publisher is Strimzo,
 * only the label appears. If the publisher is unknown, the label keeps its dot.
 */
export function PublisherLanguageLine({ label = '', publisher = '', style }: PublisherLanguageLineProps) {
  const isOurs = publisher === CONTENT_PUBLISHERS.STRIMZO;
  return (
    <View style={[styles.row, style]}>
      {!!label && <AppText text={label} fontStyle="medium" style={styles.text} />}
      {!!label && !isOurs && <View style={styles.dot} />}
      {!!publisher && !isOurs && (
        <AppText
          text={publisher}
          fontStyle="medium"
          numberOfLines={1}
          style={[styles.text, styles.publisher]}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  text: { fontSize: moderateScale(12), color: color.captionText },
  publisher: { flexShrink: 1 },
  dot: {
    width: moderateScale(3),
    height: moderateScale(3),
    borderRadius: moderateScale(1.5),
    marginHorizontal: moderateScale(6),
    backgroundColor: '#7B6E91',
  },
});
