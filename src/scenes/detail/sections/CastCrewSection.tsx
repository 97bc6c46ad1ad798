import { memo, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { PersonEntry } from '@/components/person/openPersonPage';
import { PersonCard } from '@/components/person/PersonCard';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { SectionTitle } from '@/components/ui/text/SectionTitle';
import { LazyView } from '@/components/ui/scroll/LazyView';
import { SCREENS } from '@/constants/screens';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';

type CastCrewSectionProps = {
  data?: PersonEntry[];
  title: 'Cast' | 'Crew';
};

const NO_PEOPLE: PersonEntry[] = [];
const MAX_COLLAPSED_ROWS = 5;

/** A title's cast or crew: a strip of photos, or a list of names if any photo is missing. */
export const CastCrewSection = memo(function CastCrewSection({
  data = NO_PEOPLE,
  title: heading,
}: CastCrewSectionProps) {
  const [isExpanded, setIsExpanded] = useState(false);
  if (data.length === 0) return null;

  const isList = data.some((entry) => isHeadshotMissing(entry, heading));
  const isCollapsible = isList && data.length > MAX_COLLAPSED_ROWS;
  const visibleEntries = isCollapsible && !isExpanded ? data.slice(0, MAX_COLLAPSED_ROWS) : data;
  const cards = visibleEntries.map((entry, index) => (
    <PersonCard key={`key${index}`} item={entry} title={heading} flag={isList} />
  ));
  return (
    <View style={styles.section}>
      <SectionTitle text={heading} style={styles.heading} />
      {isList ? (
        <View style={styles.content}>{cards}</View>
      ) : (
        <LazyView height={CARD_HEIGHT} style={styles.content}>
          <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.strip}>
            {cards}
          </ScrollView>
        </LazyView>
      )}
      {isCollapsible && (
        <Touchable hitSlop={8} onPress={() => setIsExpanded(!isExpanded)} style={styles.toggle}>
          <AppText
            text={`${isExpanded ? UI_TEXT.seeLess : UI_TEXT.seeAll} ${heading}`}
            fontStyle="bold"
            numberOfLines={1}
            style={styles.toggleText}
          />
          <Image
            source={IMAGES.downArrowMark}
            contentFit="contain"
            style={[styles.arrow, isExpanded && styles.flipped]}
          />
        </Touchable>
      )}
    </View>
  );
});

const isHeadshotMissing = ({ cast, crew }: PersonEntry, heading: string) =>
  (heading === SCREENS.CAST && !cast?.headshot) || (heading === SCREENS.CREW && !crew?.headshot);

/** Fits a photo, and up to two lines each for the name and the role. */
const CARD_HEIGHT = moderateScale(175);

const styles = StyleSheet.create({
  section: { marginTop: moderateScale(22) },
  heading: { marginLeft: PAGE_MARGIN, fontSize: moderateScale(15) },
  content: { marginTop: moderateScale(8) },
  strip: { gap: moderateScale(10), paddingHorizontal: PAGE_MARGIN },
  toggle: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(8),
    paddingVertical: moderateScale(8),
  },
  toggleText: { color: color.white, fontSize: moderateScale(13) },
  arrow: { width: moderateScale(10), height: moderateScale(10) },
  flipped: { transform: [{ rotate: '180deg' }] },
});
