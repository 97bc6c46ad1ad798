import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { DotSeparator } from '@/components/ui/DotSeparator';
import { AppText } from '@/components/ui/text/AppText';
import type { Named } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

type DotSeparatedTextProps = {
  contentType?: string;
  genres?: Named[];
  /** The logo of the service that plays the title here. */
  providerImage?: string | null;
  /** Dark texts, for a white page. */
  watchlistMovieShow?: boolean;
  displayAvailableOn?: boolean;
  availableOn?: string[];
  contentTypeView?: StyleProp<ViewStyle>;
  contentTypeText?: StyleProp<TextStyle>;
  onTextStyles?: StyleProp<TextStyle>;
  availableOnMainContainer?: StyleProp<ViewStyle>;
  availableOnView?: StyleProp<ViewStyle>;
  availableOnTextsView?: StyleProp<ViewStyle>;
  availableOnTextsStyle?: StyleProp<TextStyle>;
};

const NO_GENRES: Named[] = [];
const NO_SERVICES: string[] = [];

/** "Movie • Drama • Comedy", and where to watch it. */
export const DotSeparatedText = memo(function DotSeparatedText({
  contentType = '',
  genres = NO_GENRES,
  providerImage,
  watchlistMovieShow = false,
  displayAvailableOn = true,
  availableOn = NO_SERVICES,
  ...look
}: DotSeparatedTextProps) {
  const textStyle = [styles.text, watchlistMovieShow && styles.onWhite, look.contentTypeText];
  const names = genres.map(({ name }) => name).filter(Boolean);
  return (
    <>
      <View style={[styles.line, look.contentTypeView]}>
        {!!providerImage && (
          <Image source={{ uri: providerImage.trim() }} contentFit="fill" style={styles.logo} />
        )}
        {[contentType.replaceAll('_', ' '), ...names].map((text, place) => (
          // The dot stays with the word before it, so that no line begins with one.
          <View key={place} style={styles.word}>
            <AppText text={text} fontStyle={place === 0 ? 'bold' : 'regular'} style={textStyle} />
            {place < names.length && <DotSeparator />}
          </View>
        ))}
      </View>
      {displayAvailableOn && (
        <View style={[styles.line, look.availableOnMainContainer]}>
          <AppText text="on" fontStyle="bold" style={[textStyle, styles.on, look.onTextStyles]} />
          <View style={[styles.line, look.availableOnView]}>
            {availableOn.slice(0, 3).map((name) => (
              <View key={name} style={look.availableOnTextsView}>
                <AppText text={` • ${name} `} style={[textStyle, look.availableOnTextsStyle]} />
              </View>
            ))}
          </View>
        </View>
      )}
    </>
  );
});

const styles = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  word: { flexDirection: 'row', alignItems: 'center' },
  logo: {
    width: moderateScale(50),
    height: moderateScale(30),
    marginRight: moderateScale(8),
    borderRadius: moderateScale(4),
  },
  text: { color: color.kindText, fontSize: moderateScale(14), textTransform: 'capitalize' },
  onWhite: { color: '#594976' },
  on: { textTransform: 'none' },
});
