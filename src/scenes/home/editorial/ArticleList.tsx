import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { moderateScale } from '@/theme/scale';
import type { NewsItem } from '@/utils/articles';
import { ArticleCard } from './ArticleCard';

type ArticleListProps = { newsItems: NewsItem[]; section: string; title: string };

export const ArticleList = memo(function ArticleList({ newsItems, section, title }: ArticleListProps) {
  return (
    <View style={styles.list}>
      {newsItems.map((item, index) => (
        <ArticleCard
          key={item.strimzo_id ?? index}
          item={item}
          isFeaturedCard={index === 0}
          section={section}
          titleOfWidget={title}
        />
      ))}
    </View>
  );
});

const styles = StyleSheet.create({ list: { marginTop: moderateScale(10) } });
