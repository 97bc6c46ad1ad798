import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import type { Named, TitleRecord } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { getPrimaryLanguage } from '@/utils/title/titleFacts';
import { AppText } from '@/components/ui/text/AppText';
import { DotSeparator } from '@/components/ui/DotSeparator';
import { certificationText, durationText, ratingText, seasonTexts } from './factTexts';
import { FactBoxes } from './FactBoxes';
import { isWideSection } from '../card/posterLayout';

export const onText = 'on';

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
  const textStyle = [styles.kind, watchlistMovieShow && styles.kindOnWhite, look.contentTypeText];
  const names = genres.map(({ name }) => name).filter(Boolean);
  return (
    <>
      <View style={[styles.kindLine, look.contentTypeView]}>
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
        <View style={[styles.kindLine, look.availableOnMainContainer]}>
          <AppText text={onText} fontStyle="bold" style={[textStyle, styles.on, look.onTextStyles]} />
          <View style={[styles.kindLine, look.availableOnView]}>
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

type TitleFactsHeaderProps = {
  data: TitleRecord;
  /** The section of Home from which the title was opened. */
  section?: string;
  watchlistMovieShow?: boolean;
  providerImage?: string | null;
  mainContainer?: StyleProp<ViewStyle>;
};

/** What there is to know of a title at a glance. */
export const TitleFactsHeader = memo(function TitleFactsHeader({
  data: title,
  section = '',
  watchlistMovieShow = false,
  providerImage,
  mainContainer,
}: TitleFactsHeaderProps) {
  const rating = isWideSection(section) ? '' : ratingText(title.strimzo_rating);
  const isShow = title.content_type === 'show';
  const facts = [
    [getPrimaryLanguage(title)],
    [title.release_year],
    isShow ? seasonTexts(title.episodes) : [durationText(title.run_time)],
    [certificationText(title)],
  ];
  return (
    <View style={mainContainer}>
      <DotSeparatedText
        contentType={title.content_type}
        genres={title.genres}
        displayAvailableOn={false}
        watchlistMovieShow={watchlistMovieShow}
        providerImage={providerImage}
        contentTypeText={styles.headerKind}
      />
      <FactBoxes facts={facts} isOnWhite={watchlistMovieShow}>
        {!!rating && (
          <View style={styles.rating}>
            <AppText text={rating} fontStyle="medium" style={styles.ratingValue} />
            <View>
              <AppText
                text={UI_TEXT.strimzoUpperCaseText}
                fontStyle="semiBold"
                style={styles.ratingCaption}
              />
              <AppText text={UI_TEXT.ratingUpperCaseText} fontStyle="semiBold" style={styles.ratingCaption} />
            </View>
          </View>
        )}
      </FactBoxes>
    </View>
  );
});

const styles = StyleSheet.create({
  kindLine: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  word: { flexDirection: 'row', alignItems: 'center' },
  logo: {
    width: moderateScale(50),
    height: moderateScale(30),
    marginRight: moderateScale(8),
    borderRadius: moderateScale(4),
  },
  kind: { color: color.kindText, fontSize: moderateScale(14), textTransform: 'capitalize' },
  kindOnWhite: { color: '#594976' },
  headerKind: { fontSize: moderateScale(15), lineHeight: moderateScale(18) },
  on: { textTransform: 'none' },

  rating: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(6),
    height: 30,
    paddingHorizontal: moderateScale(8),
    borderRadius: 5,
    backgroundColor: '#4B12A7',
  },
  ratingValue: { color: color.white, fontSize: moderateScale(12) },
  ratingCaption: { color: color.white, fontSize: moderateScale(9), lineHeight: moderateScale(11) },
});
