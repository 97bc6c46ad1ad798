import { memo, useState } from 'react';
import { ScrollView, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { TitlePosterCard } from '@/components/title/card/TitlePosterCard';
import { InViewportWatcher } from '@/components/ui/scroll/InViewportWatcher';
import { SectionTitleText } from '@/components/ui/text/SectionTitleText';
import { SeeAllHeader } from '@/components/ui/text/SeeAllHeader';
import { LazyView } from '@/components/ui/scroll/LazyView';
import type { TitleRecord } from '@/constants/records';
import { useVisibleTitles } from '@/context-store/useTitleFlags';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';
import { getTitleDetailParams } from '@/utils/title/titleDetailParams';
import { getPosterURL, getTitleId } from '@/utils/title/titleFacts';
import {
  reportSimilarCardClick,
  reportRowImpression,
  reportSimilarTitleOpened,
  reportSeeAllClick,
  type PageSubject,
} from './similarTitleEvents';

type SimilarTitlesWidgetProps = {
  data: TitleRecord[];
  /** The title whose page shows the row. Undefined on a person's page. */
  movieOrShowData?: TitleRecord;
  title: string;
  /** Determines which titles "See All" lists. Titles opened from the row get it as their `source`. */
  pageName: string;
  /** Selects the screen view that "See All" reports: "ActorDetail" for a person, or the route of a title's page. */
  routeName: string;
  analyticsData?: PageSubject;
  containerStyle?: StyleProp<ViewStyle>;
};

const NO_SUBJECT: PageSubject = {};
/** Longer rows get a "See All" button, which opens a grid. */
const MAX_CARDS = 10;

/** A row of titles on a title's or person's page. */
export const SimilarTitlesWidget = memo(function SimilarTitlesWidget({
  data: titles,
  movieOrShowData: currentTitle,
  title: heading,
  pageName,
  routeName: screenViewKey,
  analyticsData = NO_SUBJECT,
  containerStyle,
}: SimilarTitlesWidgetProps) {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();
  const [isHeadingInView, setIsHeadingInView] = useState(false);
  const visibleTitles = useVisibleTitles(titles);
  if (visibleTitles.length === 0) return null;

  const row = { heading, pageName, routeName };
  const handleHeadingVisibility = (isInView: boolean) => {
    if (isInView && !isHeadingInView && currentTitle) reportRowImpression(currentTitle, row);
    setIsHeadingInView(isInView);
  };

  const openTitle = (tappedTitle: TitleRecord) => {
    if (!getTitleId(tappedTitle)) return;
    reportSimilarTitleOpened(tappedTitle);
    navigation.push('MovieDetail', getTitleDetailParams(tappedTitle, pageName));
    reportSimilarCardClick(tappedTitle, row);
  };

  const seeAll = () => {
    reportSeeAllClick(analyticsData, screenViewKey, row);
    navigation.push('SimilarMovies', {
      pageName,
      contentType: currentTitle?.content_type,
      strimzo_id: currentTitle?.strimzo_id,
    });
  };

  return (
    <View>
      {visibleTitles.length > MAX_CARDS ? (
        <SeeAllHeader
          title={heading}
          onPress={seeAll}
          style={[styles.header, containerStyle]}
          sectionTitleStyle={styles.heading}
        />
      ) : (
        <InViewportWatcher onChange={handleHeadingVisibility} style={[styles.header, containerStyle]}>
          <SectionTitleText text={heading} style={[styles.heading, styles.headingWithoutButton]} />
        </InViewportWatcher>
      )}
      <LazyView height={ROW_HEIGHT} style={styles.row}>
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.cards}>
          {visibleTitles
            .slice(0, MAX_CARDS)
            .map(
              (title, index) => title && <SimilarTitlePoster key={index} title={title} onPress={openTitle} />,
            )}
        </ScrollView>
      </LazyView>
    </View>
  );
});

type SimilarTitlePosterProps = { title: TitleRecord; onPress: (title: TitleRecord) => void };

const SimilarTitlePoster = ({ title, onPress }: SimilarTitlePosterProps) => (
  <TitlePosterCard
    showData={title}
    source={getPosterURL(title)}
    showDetails
    onPress={() => onPress(title)}
    style={styles.card}
  />
);

/** The height of a poster, with a line each for the name and the services. */
const ROW_HEIGHT = moderateScale(250);

const styles = StyleSheet.create({
  header: { marginTop: moderateScale(30) },
  heading: { fontSize: moderateScale(15) },
  headingWithoutButton: { marginLeft: PAGE_MARGIN },
  row: { marginTop: moderateScale(10) },
  cards: { gap: moderateScale(10), paddingHorizontal: PAGE_MARGIN },
  card: { marginLeft: 0, marginRight: 0 },
});
