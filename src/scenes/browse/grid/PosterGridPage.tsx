import type { ReactElement } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { usePageTitles } from '@/account/titles/usePageTitles';
import { NoTitlesLeft } from '@/components/feed/NoTitlesLeft';
import { getScaledCardLayout } from '@/components/title/card/cardLayout';
import { HEADER_HEIGHT } from '@/components/page/header/ScreenHeader';
import { SkeletonGrid } from '@/components/ui/loading/SkeletonGrid';
import type { TitleRecord } from '@/constants/records';
import { useVisibleTitles } from '@/context-store/useTitleFlags';
import { moderateScale, Scale } from '@/theme/scale';
import { GridPage, type GridPageProps } from './GridPage';

type PosterGridPageProps = Omit<
  GridPageProps<TitleRecord>,
  'renderEntry' | 'columns' | 'inset' | 'placeholder' | 'emptyMessage'
> & {
  /** Determines the size of the posters, because some sections have wide ones. */
  section?: string;
  /** Renders a title's card with the given style, which positions it in the grid. */
  renderTitle: (title: TitleRecord, style: ViewStyle) => ReactElement;
};

/** A page with posters in two columns. It leaves out titles that the user has hidden. */
export function PosterGridPage({ entries, section = '', renderTitle, ...pageProps }: PosterGridPageProps) {
  const { name: routeName } = useRoute();
  const titles = useVisibleTitles(usePageTitles(entries));
  const { width, height } = getScaledCardLayout(section, routeName).poster;
  const margin = Math.min(EDGE_MARGIN, (Scale.screenWidth - 2 * width) / 4);
  const cardStyle = { width, marginLeft: margin, marginRight: margin, marginTop: moderateScale(15) };
  return (
    <GridPage
      {...pageProps}
      entries={titles}
      emptyMessage={entries.length > 0 ? <NoTitlesLeft /> : undefined}
      // Centre the two columns, but align a single title with the page's left margin.
      inset={titles.length === 1 ? EDGE_MARGIN - margin : Scale.screenWidth / 2 - width - 2 * margin}
      placeholder={
        <View style={styles.placeholder}>
          <SkeletonGrid width={width} height={height} gap={2 * margin} lineWidths={CAPTION_LINE_WIDTHS} />
        </View>
      }
      renderEntry={(title) => renderTitle(title, cardStyle)}
    />
  );
}

const EDGE_MARGIN = moderateScale(15);
/** As fractions of the poster's width. */
const CAPTION_LINE_WIDTHS = [0.8, 0.5];

const styles = StyleSheet.create({
  placeholder: { flex: 1, paddingTop: HEADER_HEIGHT + moderateScale(15) },
});
