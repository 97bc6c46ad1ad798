import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { moderateScale } from '@/theme/scale';
import type { NewsItem } from '@/utils/articles';
import { ArticleCard } from './ArticleCard';

type ArticleListProps = { newsItems?: NewsItem[]; pageName?: string; section?: string; title?: string };

const NO_ARTICLES: NewsItem[] = [];

export const ArticleList = memo(function ArticleList({
  newsItems = NO_ARTICLES,
  pageName = '',
  section = 'News',
  title = '',
}: ArticleListProps) {
  return (
    <View style={styles.list}>
      {newsItems.map((item, place) => (
        <ArticleCard
          key={item.strimzo_id ?? place}
          item={item}
          isFeaturedCard={place === 0}
          pageName={pageName}
          section={section}
          titleOfWidget={title}
        />
      ))}
    </View>
  );
});

const styles = StyleSheet.create({ list: { marginTop: moderateScale(10) } });
