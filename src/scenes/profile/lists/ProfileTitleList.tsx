import type { ReactElement, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { FlashList, type ListRenderItem } from '@shopify/flash-list';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { EmptyMessage } from '@/components/page/EmptyMessage';
import { ErrorBoundary } from '@/components/page/error/ErrorBoundary';
import { ErrorView } from '@/components/page/error/ErrorView';
import { AppText } from '@/components/ui/text/AppText';
import { Loader } from '@/components/ui/loading/Loader';
import { LoaderBox } from '@/components/ui/loading/LoaderBox';
import { SlidingRowCell } from '@/components/ui/scroll/SlidingRow';
import { useIsOffline } from '@/platform/whenConnected';
import { profileListStyles } from './profileListStyles';
import type { UserListState } from './useUserList';

type ProfileTitleListProps<Entry> = {
  list: UserListState;
  entries: Entry[];
  /** Such as "3 Titles". */
  countText: string;
  getKey: (entry: Entry) => string;
  renderRow: (entry: Entry) => ReactElement;
};

export function ProfileTitleList<Entry>({
  list,
  entries,
  countText,
  getKey,
  renderRow,
}: ProfileTitleListProps<Entry>) {
  if (entries.length === 0)
    return (
      <ListPlaceholder list={list}>
        <EmptyMessage text={UI_TEXT.noTitles} />
      </ListPlaceholder>
    );
  const renderItem: ListRenderItem<Entry> = ({ item }) => (
    <ErrorBoundary resetKey={item}>{renderRow(item)}</ErrorBoundary>
  );
  return (
    <>
      <AppText text={countText} style={profileListStyles.count} />
      <FlashList
        data={entries}
        keyExtractor={getKey}
        renderItem={renderItem}
        CellRendererComponent={SlidingRowCell}
        onEndReached={list.loadMore}
        onEndReachedThreshold={0.5}
        maintainVisibleContentPosition={NO_SCROLL_ANCHORING}
        showsVerticalScrollIndicator={false}
        ListFooterComponent={<View style={styles.footer}>{list.isLoadingMore && <Loader size={25} />}</View>}
      />
    </>
  );
}

/** Shown instead of an empty list. `children` is the default message. */
export function ListPlaceholder({ list, children }: { list: UserListState; children: ReactNode }) {
  const isOffline = useIsOffline();
  if (list.isLoading && !isOffline) return <LoaderBox />;
  // Show each sentence on its own line.
  if (list.message) return <EmptyMessage text={list.message.replaceAll('.', '.\n').trim()} />;
  // When offline, `isLoading` stays true until the connection returns.
  const hasNotLoaded = list.hasFailed || list.isLoading;
  return hasNotLoaded ? (
    <ErrorView errorKey="profileerror" handleTryAgain={() => void list.load()} />
  ) : (
    children
  );
}

// With scroll anchoring, a list that shrinks would stay scrolled to its end.
const NO_SCROLL_ANCHORING = { disabled: true };

const styles = StyleSheet.create({ footer: { padding: moderateScale(10) } });
