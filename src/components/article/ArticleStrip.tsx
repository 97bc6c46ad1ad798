import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import type { NewsItem } from '@/utils/articles';
import { SectionTitle } from '@/components/ui/text/SectionTitle';
import { ArticleStripCard } from './ArticleStripCard';

type ArticleStripProps = {
  sectionHeading?: string;
  newsItems: (NewsItem | undefined)[];
  pageName?: string;
  style?: StyleProp<ViewStyle>;
};

/** A vertical list of articles within a page. */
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
        (item, index) => item && <ArticleStripCard key={index} item={item} pageName={pageName} />,
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  heading: { marginBottom: moderateScale(12), marginLeft: PAGE_MARGIN, fontSize: moderateScale(15) },
});
