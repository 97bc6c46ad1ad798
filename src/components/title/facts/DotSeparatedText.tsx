import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type TextStyle } from 'react-native';
import { DotSeparator } from '@/components/ui/DotSeparator';
import { AppText } from '@/components/ui/text/AppText';
import type { NamedRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { removeDuplicateNames } from '@/utils/values';

type DotSeparatedTextProps = {
  contentType?: string;
  genres?: NamedRecord[];
  /** The logo of the service that plays the title. */
  providerImage?: string | null;
  /** Dark text, for white pages. */
  watchlistMovieShow?: boolean;
  /** Applies to the genres as well as the type. */
  contentTypeText?: StyleProp<TextStyle>;
};

const NO_GENRES: NamedRecord[] = [];

/** "Movie • Drama • Comedy" */
export const DotSeparatedText = memo(function DotSeparatedText({
  contentType = '',
  genres = NO_GENRES,
  providerImage,
  watchlistMovieShow = false,
  contentTypeText,
}: DotSeparatedTextProps) {
  const textStyle = [styles.text, watchlistMovieShow && styles.onWhite, contentTypeText];
  const genreNames = genres.map(({ name }) => name).filter(Boolean);
  const labels = removeDuplicateNames([contentType.replaceAll('_', ' '), ...genreNames]);
  return (
    <View style={styles.line}>
      {!!providerImage && (
        <Image source={{ uri: providerImage.trim() }} contentFit="fill" style={styles.logo} />
      )}
      {labels.map((label, index) => (
        // Keeps each dot with the label before it, so that no line starts with a dot.
        <View key={index} style={styles.labelWithDot}>
          <AppText text={label} fontStyle={index === 0 ? 'bold' : 'regular'} style={textStyle} />
          {index < labels.length - 1 && <DotSeparator />}
        </View>
      ))}
    </View>
  );
});

const styles = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  labelWithDot: { flexDirection: 'row', alignItems: 'center' },
  logo: {
    width: moderateScale(50),
    height: moderateScale(30),
    marginRight: moderateScale(8),
    borderRadius: moderateScale(4),
  },
  text: { color: color.kindText, fontSize: moderateScale(14), textTransform: 'capitalize' },
  onWhite: { color: color.mutedTextOnWhite },
});
