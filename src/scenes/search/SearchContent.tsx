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
  isOffline: boolean;
  /** Whether the text is long enough for a search. */
  hasText: boolean;
  open: (item: SearchResultItem, place: number) => void;
  openAgain: (item: SearchResultItem) => void;
  loadMore: () => void;
  searchAgain: () => void;
  checkConnection: () => void;
};

/** The content below the search bar. It is deferred, so that typed letters show before the lists re-render. */
export const SearchContent = memo(function SearchContent({ content }: { content: Content }) {
  return <DeferredContent {...useDeferredValue(content)} />;
});

const DeferredContent = memo(function DrawnContent({
  results,
  isOffline,
  hasText,
  open,
  openAgain,
  loadMore,
  searchAgain,
  checkConnection,
}: Content) {
  if (isOffline) return <SearchNoInternetView onTryAgain={checkConnection} />;
  if (!results && !hasText) return <SearchLandingView onOpen={open} onOpenAgain={openAgain} />;
  if (!results || results.status === 'waiting') return <SearchResultSkeleton />;
  if (results.items.length === 0) {
    return results.status === 'failed' ? (
      <ErrorView errorKey="searcherror" handleTryAgain={searchAgain} />
    ) : (
      <SearchNoResultView query={results.search.query} />
    );
  }
  return <SearchResultList {...results} onOpen={open} onLoadMore={loadMore} />;
});
