import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { PAGE_EDGE } from '@/theme/pageEdge';
import { moderateScale } from '@/theme/scale';
import type { NewsItem } from '@/utils/articles';
import { SectionTitle } from '@/components/ui/text/SectionTitle';
import { ArticleStripCard } from './ArticleStripCard';

type ArticleStripProps = {
  /** Without it there is no heading. */
  sectionHeading?: string;
  newsItems: (NewsItem | undefined)[];
  /** The page that shows the strip. */
  pageName?: string;
  style?: StyleProp<ViewStyle>;
};

/** Articles one below the other, as a part of their page. */
export const ArticleStrip = memo(function ArticleStrip({
  sectionHeading = '',
  newsItems,
  pageName,
  style,
}: ArticleStripProps) {
  return (
    <View style={style}>
      {!!sectionHeading && <SectionTitle text={sectionHeading} style={styles.heading} />}
      {newsItems.map(
        (item, place) => item && <ArticleStripCard key={place} item={item} pageName={pageName} />,
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  heading: { marginBottom: moderateScale(12), marginLeft: PAGE_EDGE, fontSize: moderateScale(15) },
});
