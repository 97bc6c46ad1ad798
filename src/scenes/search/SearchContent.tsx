import { memo, useDeferredValue } from 'react';
import { ErrorView } from '@/components/page/error/ErrorView';
import type { SearchResultItem } from '@/store/reducers/searchResults';
import { SearchLandingView } from './SearchLandingView';
import { SearchNoInternetView } from './messages/SearchNoInternetView';
import { SearchNoResultView } from './messages/SearchNoResultView';
import { SearchResultList } from './results/SearchResultList';
import { SearchResultSkeleton } from './results/SearchResultSkeleton';
import type { Results } from './useResults';

type Content = {
  results?: Results;
  isOfflineViewOpen: boolean;
  /** Whether the text is long enough for a search. */
  canSearch: boolean;
  openItem: (item: SearchResultItem, index: number) => void;
  openRecentItem: (item: SearchResultItem) => void;
  loadMore: () => void;
  retrySearch: () => void;
  tryLeavingOfflineView: () => void;
};

/** The content below the search bar. It renders with a delay, so that typed letters appear first. */
export const SearchContent = memo(function SearchContent({ content }: { content: Content }) {
  return <DeferredContent {...useDeferredValue(content)} />;
});

const DeferredContent = memo(function DeferredContent({
  results,
  isOfflineViewOpen,
  canSearch,
  openItem,
  openRecentItem,
  loadMore,
  retrySearch,
  tryLeavingOfflineView,
}: Content) {
  if (isOfflineViewOpen) return <SearchNoInternetView onTryAgain={tryLeavingOfflineView} />;
  if (!results && !canSearch) return <SearchLandingView onOpen={openItem} onOpenRecent={openRecentItem} />;
  if (!results || results.status === 'loading') return <SearchResultSkeleton />;
  if (results.items.length === 0) {
    return results.status === 'failed' ? (
      <ErrorView errorKey="searcherror" handleTryAgain={retrySearch} />
    ) : (
      <SearchNoResultView query={results.search.query} />
    );
  }
  return <SearchResultList {...results} onOpen={openItem} onLoadMore={loadMore} />;
});
