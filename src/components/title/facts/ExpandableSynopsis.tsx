import { memo, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { Touchable } from '@/components/ui/button/Touchable';
import { Html } from '@/platform/Html';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale, Scale } from '@/theme/scale';
import { Typography } from '@/theme/typography';
import { UI_TEXT } from '@/theme/uiText';
import { AppText } from '@/components/ui/text/AppText';
import { BottomSheet } from '@/components/ui/popup/BottomSheet';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import { PosterImage } from '@/components/ui/image/PosterImage';
import {
  reportSynopsisOpened,
  type PersonAnalyticsRecord,
  type TitleAnalyticsRecord,
} from './synopsisEvents';
import { isBlankSynopsis, isLongSynopsis, MAX_COLLAPSED_LINES, truncateSynopsis } from './synopsisText';

type ExpandableSynopsisProps = {
  /** Plain text. */
  shortSynopsis: string;
  /** The HTML that the sheet shows. */
  fullSynopsis?: string;
  storyTitle?: string;
  storyImage?: string;
  sourceName: 'MovieDetail' | 'ActorDetails' | 'sports';
  /** The title or person that the synopsis is about, for events. */
  data?: TitleAnalyticsRecord | PersonAnalyticsRecord;
  /** Dark text, for white pages. */
  watchlistMovieShow?: boolean;
};

const NO_DATA = {};

/** The first lines of a plot or biography. A tap opens the full text in a sheet. */
export const ExpandableSynopsis = memo(function ExpandableSynopsis({
  shortSynopsis: text,
  fullSynopsis = '',
  storyTitle = '',
  storyImage,
  sourceName,
  data = NO_DATA,
  watchlistMovieShow = false,
}: ExpandableSynopsisProps) {
  const { name: routeName } = useRoute();
  const [isOpen, setIsOpen] = useState(false);
  // Stored with the original text, so that a new synopsis is truncated again.
  const [truncation, setTruncation] = useState({ originalText: '', collapsedText: '' });
  const collapsedText = truncation.originalText === text ? truncation.collapsedText : text;

  const isLong = isLongSynopsis(text);
  // Sports records have a separate full synopsis, which may be longer than the text on the page.
  const hasReadMoreLink = isLong && (sourceName === 'sports' || collapsedText.length < text.length);
  const textStyle = [styles.text, watchlistMovieShow && styles.textOnWhite];

  const openFullText = () => {
    setIsOpen(true);
    reportSynopsisOpened(data, { sourceName, routeName });
  };

  if (isBlankSynopsis(text)) return null;
  return (
    <>
      <Touchable hitSlop={3} onPress={openFullText} style={styles.collapsedText}>
        <AppText
          text={collapsedText}
          numberOfLines={isLong ? MAX_COLLAPSED_LINES : 0}
          style={textStyle}
          onTextLayout={(lines) => {
            if (truncation.originalText !== text)
              setTruncation({ originalText: text, collapsedText: truncateSynopsis(text, lines) });
          }}
        >
          {hasReadMoreLink && (
            <AppText
              text={` ...${UI_TEXT.readMore}`}
              style={[styles.readMoreLink, watchlistMovieShow && styles.readMoreLinkOnWhite]}
            />
          )}
        </AppText>
      </Touchable>
      <BottomSheet isOpen={isOpen} onClose={() => setIsOpen(false)} height={Scale.screenHeight / 1.6}>
        <ScrollView contentContainerStyle={styles.sheetContent}>
          {!!storyImage && (
            <View style={styles.poster}>
              <PosterImage
                source={storyImage}
                width={moderateScale(99)}
                height={moderateScale(146)}
                borderRadius={moderateScale(5)}
              />
            </View>
          )}
          <AppText text={storyTitle} fontStyle="bold" style={styles.heading} />
          <Html
            html={fullSynopsis}
            style={styles.fullText}
            tagStyles={ITALICS}
            onPressLink={(url) => void openInAppBrowser(url)}
          />
        </ScrollView>
      </BottomSheet>
    </>
  );
});

const ITALICS = { i: { fontStyle: 'italic' } } as const;

const styles = StyleSheet.create({
  collapsedText: { marginHorizontal: PAGE_MARGIN },
  text: { color: color.white, fontSize: moderateScale(14), lineHeight: moderateScale(19) },
  textOnWhite: { color: color.background },
  readMoreLink: { color: color.activeText, fontSize: moderateScale(14), lineHeight: moderateScale(19) },
  readMoreLinkOnWhite: { color: color.activeOnWhite },
  sheetContent: { paddingHorizontal: moderateScale(20), paddingTop: moderateScale(8), paddingBottom: 30 },
  poster: { alignItems: 'center', marginBottom: moderateScale(16) },
  heading: {
    marginBottom: moderateScale(14),
    color: color.black,
    fontSize: moderateScale(22),
    textAlign: 'center',
  },
  fullText: {
    ...Typography.FONT_MEDIUM,
    color: color.black,
    fontSize: moderateScale(16),
    lineHeight: moderateScale(26),
  },
});
