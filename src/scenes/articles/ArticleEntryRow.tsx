import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { getPlainText } from '@/components/title/facts/synopsisText';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { AppText } from '@/components/ui/text/AppText';

export type ArticleEntryRowProps = {
  name?: string;
  imageUrl?: string;
  /** The entry's position in a listicle, which is shown before its name. */
  listNumber?: number;
  captionParts: (string | number | null | undefined)[];
  scoresAndCredits?: ReactNode;
  /** The synopsis or biography, as HTML. */
  description?: string | null;
  onPress: () => void;
  children?: ReactNode;
};

/** A title or person in an article. */
export const ArticleEntryRow = ({
  name,
  imageUrl,
  listNumber,
  captionParts,
  scoresAndCredits,
  description,
  onPress,
  children,
}: ArticleEntryRowProps) => (
  // For screen readers, only the heading is a button. If the whole row were one, they couldn't reach the buttons in it.
  <Touchable isExtraTouchArea onPress={onPress} style={styles.row}>
    <PosterImage
      source={imageUrl}
      width={moderateScale(66)}
      height={moderateScale(97)}
      borderRadius={moderateScale(5)}
    />
    <View style={styles.content}>
      <Touchable onPress={onPress} style={styles.heading}>
        <AppText
          text={listNumber ? `${listNumber}. ${name}` : name}
          fontStyle="semiBold"
          numberOfLines={2}
          style={styles.name}
        />
        <AppText text={captionParts.filter(Boolean).join(' • ')} style={styles.caption} />
      </Touchable>
      {scoresAndCredits}
      <AppText text={getPlainText(description)} numberOfLines={2} style={styles.description} />
      {children}
    </View>
  </Touchable>
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: moderateScale(12),
    marginBottom: moderateScale(14),
    padding: moderateScale(10),
    borderRadius: moderateScale(8),
    backgroundColor: color.card,
  },
  content: { flex: 1, justifyContent: 'center', gap: moderateScale(4) },
  heading: { gap: moderateScale(4) },
  name: { color: color.white, fontSize: moderateScale(15) },
  caption: { color: color.mutedText, fontSize: moderateScale(12), textTransform: 'capitalize' },
  description: { color: color.softText, fontSize: moderateScale(12), lineHeight: moderateScale(17) },
});
