import type { ReactElement, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { FlashList } from '@shopify/flash-list';
import { EmptyMessage } from '@/components/page/EmptyMessage';
import { ErrorView } from '@/components/page/error/ErrorView';
import { PageContainer } from '@/components/page/PageContainer';
import { Loader } from '@/components/ui/loading/Loader';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import type { LoadStatus } from '@/platform/useLoad';
import { RefreshControl } from '@/platform/RefreshControl';
import { moderateScale } from '@/theme/scale';

export type GridPageProps<Entry> = {
  title?: string;
  status: LoadStatus;
  tryAgain?: () => void;
  entries: readonly Entry[];
  renderEntry: (entry: Entry) => ReactElement;
  columns?: number;
  /** The space on each side of the grid. */
  inset?: number;
  emptyMessage?: ReactNode;
  placeholder?: ReactNode;
  /** Shown above the first row, unless the grid is empty. */
  children?: ReactNode;
  loadMore?: () => void;
  isLoadingMore?: boolean;
  refresh?: () => void;
};

export function GridPage<Entry>({
  title,
  status,
  tryAgain,
  entries,
  renderEntry,
  columns = 2,
  inset = 0,
  emptyMessage = <EmptyMessage />,
  placeholder = <LoaderOverlay paddingTop />,
  children,
  loadMore,
  isLoadingMore = false,
  refresh,
}: GridPageProps<Entry>) {
  const pageProps = { title, translucent: true, textTransform: 'none' } as const;
  if (entries.length === 0)
    return (
      <PageContainer {...pageProps} removeScrollView>
        {status === 'loading' && placeholder}
        {status === 'failed' && (
          <ErrorView errorKey="seeallerror" reason="The list did not load" handleTryAgain={tryAgain} />
        )}
        {status === 'loaded' && emptyMessage}
      </PageContainer>
    );
  return (
    <PageContainer {...pageProps}>
      {({ onScroll, paddingTop }) => (
        <FlashList
          testID="grid"
          data={entries}
          numColumns={columns}
          renderItem={({ item }) => renderEntry(item)}
          onEndReached={loadMore}
          onEndReachedThreshold={0.1}
          onScroll={onScroll}
          scrollEventThrottle={16}
          showsVerticalScrollIndicator={false}
          refreshControl={refresh && <RefreshControl refreshing={false} onRefresh={refresh} />}
          ListHeaderComponent={<>{children}</>}
          ListFooterComponent={<View style={styles.footer}>{isLoadingMore && <Loader size={25} />}</View>}
          contentContainerStyle={{ paddingTop, paddingHorizontal: inset }}
        />
      )}
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  footer: { alignItems: 'center', justifyContent: 'center', height: moderateScale(55) },
});
