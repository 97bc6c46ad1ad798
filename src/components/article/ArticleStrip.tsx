import { memo, type ReactElement } from 'react';
import { FlatList, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { platformName } from '@/platform/platformName';
import { PAGE_EDGE } from '@/theme/pageEdge';
import { moderateScale } from '@/theme/scale';
import type { NewsItem } from '@/utils/articles';
import { Loader } from '@/components/ui/loading/Loader';
import { SectionTitle } from '@/components/ui/text/SectionTitle';
import { ArticleStripCard } from './ArticleStripCard';

type ArticleStripProps = {
  /** Without it there is no heading. */
  sectionHeading?: string;
  newsItems?: (NewsItem | undefined)[];
  /** The page that shows the strip. */
  pageName?: string;
  /** Draws the first article no larger than the others. */
  hidePosterCard?: boolean;
  /** The widget of Home whose articles these are. */
  titleOfWidget?: string;
  /** Loads the next page. With it the strip scrolls by itself; without it, as a part of its page. */
  handleLoadMore?: () => void;
  /** The next page is on its way. */
  loadMore?: boolean;
  /** Leaves room under the last article. */
  paginationLoaderVisible?: boolean;
  style?: StyleProp<ViewStyle>;
};

const NO_ARTICLES: NewsItem[] = [];

/** Articles one below the other. */
export const ArticleStrip = memo(function ArticleStrip({
  sectionHeading = '',
  newsItems = NO_ARTICLES,
  pageName = '',
  hidePosterCard = false,
  titleOfWidget,
  handleLoadMore,
  loadMore = false,
  paginationLoaderVisible = false,
  style,
}: ArticleStripProps) {
  const drawCard = (item: NewsItem | undefined, place: number): ReactElement | null =>
    item ? (
      <ArticleStripCard
        key={place}
        item={item}
        isFeaturedCard={place === 0 && !hidePosterCard}
        pageName={pageName}
        titleOfWidget={titleOfWidget}
      />
    ) : null;
  return (
    <View style={[!!handleLoadMore && styles.ownScroll, style]}>
      {!!sectionHeading && <SectionTitle text={sectionHeading} style={styles.heading} />}
      {handleLoadMore ? (
        <FlatList
          data={newsItems}
          keyExtractor={(_item, place) => String(place)}
          renderItem={({ item, index }) => drawCard(item, index)}
          initialNumToRender={5}
          onEndReached={handleLoadMore}
          onEndReachedThreshold={0.5}
          ListFooterComponent={loadMore ? <Loader size={25} /> : null}
          contentContainerStyle={paginationLoaderVisible && styles.roomBelow}
        />
      ) : (
        <View>
          {newsItems.map(drawCard)}
          {loadMore && <Loader size={25} />}
        </View>
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  ownScroll: { flex: 1 },
  heading: { marginBottom: moderateScale(12), marginLeft: PAGE_EDGE, fontSize: moderateScale(15) },
  roomBelow: { paddingBottom: platformName() === 'ios' ? 50 : 120 },
});
