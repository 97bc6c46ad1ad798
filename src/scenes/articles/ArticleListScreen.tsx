import { FlatList, StyleSheet, View } from 'react-native';
import type { ReviewRecord } from '@/constants/records';
import type { NewsItem } from '@/utils/articles';
import { ArticleListSkeleton } from '@/components/article/ArticleListSkeleton';
import { ArticleStripCard } from '@/components/article/ArticleStripCard';
import { ReviewCard } from '@/components/review/ReviewCard';
import { EmptyMessage } from '@/components/page/EmptyMessage';
import { ErrorView } from '@/components/page/error/ErrorView';
import { PageContainer } from '@/components/page/PageContainer';
import { Loader } from '@/components/ui/loading/Loader';
import { SkeletonList } from '@/components/ui/loading/SkeletonList';
import { moderateScale } from '@/theme/scale';
import { PublisherPills } from './PublisherPills';
import { useArticleList } from './useArticleList';

export function ArticleListScreen() {
  const {
    kind,
    heading,
    titleOfWidget,
    isLoading,
    isLoadingMore,
    hasFailed,
    entries,
    canFilterByPublisher,
    publisher,
    togglePublisher,
    load,
    loadNext,
  } = useArticleList();
  const skeleton = kind === 'Reviews' ? <SkeletonList /> : <ArticleListSkeleton />;
  const emptyContent = isLoading ? (
    skeleton
  ) : hasFailed ? (
    <ErrorView errorKey="newserror" handleTryAgain={load} />
  ) : (
    <EmptyMessage text="Nothing to read here yet" />
  );
  return (
    <PageContainer title={heading} translucent onNearEnd={loadNext}>
      {({ onScroll, paddingTop }) => (
        <FlatList<ReviewRecord | NewsItem>
          data={entries}
          keyExtractor={(_entry, index) => String(index)}
          renderItem={({ item, index }) =>
            kind === 'Reviews' ? (
              <ReviewCard review={item as ReviewRecord} />
            ) : (
              <ArticleStripCard
                item={item as NewsItem}
                isFeaturedCard={index === 0}
                pageName="Home"
                // Taps on interviews are reported with the name of this list, not of the widget that led to it.
                titleOfWidget={kind === 'Interviews' ? undefined : titleOfWidget}
              />
            )
          }
          ListHeaderComponent={
            canFilterByPublisher ? <PublisherPills selected={publisher} onPress={togglePublisher} /> : null
          }
          ListEmptyComponent={emptyContent}
          ListFooterComponent={
            entries.length > 0 ? (
              <View style={styles.footer}>{isLoadingMore && <Loader size={25} />}</View>
            ) : null
          }
          onScroll={onScroll}
          scrollEventThrottle={16}
          contentContainerStyle={[styles.list, { paddingTop }]}
        />
      )}
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  // Let the skeleton or message of an empty list fill the page.
  list: { flexGrow: 1 },
  // The height is fixed, because the page calls `onNearEnd` again when the height of its list changes. While the server
  // is down, that would cause endless requests.
  footer: { justifyContent: 'center', height: moderateScale(45) },
});
