import { useCallback, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { useRoute } from '@react-navigation/native';
import { useSignedInUserId } from '@/account/currentUser';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { refreshConnection } from '@/platform/network';
import { useAutoRetry } from '@/platform/useLoad';
import { isOffline } from '@/platform/whenConnected';
import type { SearchResultItem } from '@/store/reducers/searchResults';
import { useAppNavigation } from '@/utils/appNavigation';
import { lastQuery } from './lastQuery';
import { openResult, openContent } from './openResult';
import { reportResultsShown, reportSearchView } from './searchEvents';
import { createSearchQuery, createTabQuery, type ResultTab } from './searchQuery';
import { NO_STORY_FILTER, type StoryFilter } from './stories/storyFilter';
import { useAnnounceResults } from './useAnnounceResults';
import { useResults } from './useResults';

/** How long to wait for more text before searching. */
const DEBOUNCE_TIME = 1500;
const MIN_QUERY_LENGTH = 2;

const isSearchable = (text: string) => text.trim().length >= MIN_QUERY_LENGTH;

export function useSearch() {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();
  const { results, runSearch, loadNextPage, clearResults } = useResults();
  const [text, setText] = useState('');
  const [isFieldFocused, setIsFieldFocused] = useState(false);
  useAnnounceResults(results, text, isFieldFocused);
  const [tab, setTab] = useState<ResultTab>('All');
  const [storyFilter, setStoryFilter] = useState(NO_STORY_FILTER);
  /** Whether the phone has been offline ever since the page opened. If the connection fails later, the results stay. */
  const [isOfflineViewOpen, setIsOfflineViewOpen] = useState(isOffline);
  const isVoice = useRef(false);
  /**
   * Whether the user has pressed the search key or "More results". Used for analytics. Searching for new text or
   * focusing the field resets it.
   */
  const isSubmitted = useRef(false);
  const debounceTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(debounceTimer.current), []);

  const searchAllTypes = useCallback(
    async (query: string) => {
      isSubmitted.current = false;
      lastQuery.typed = query;
      analyticsTracker.trackAppsFlyerEvents('searched');
      reportSearchView(query);
      const response = await runSearch(createSearchQuery(query, isVoice.current));
      if (response?.result?.length) reportResultsShown(query, routeName);
    },
    [runSearch, routeName],
  );

  const startOverWith = useCallback(
    (newText: string) => {
      clearResults();
      setText(newText);
      setTab('All');
      clearTimeout(debounceTimer.current);
      if (isSearchable(newText))
        debounceTimer.current = setTimeout(() => void searchAllTypes(newText), DEBOUNCE_TIME);
    },
    [clearResults, searchAllTypes],
  );

  const handleTyping = (newText: string) => {
    // Keyboards add a space after each completed word, which doesn't change the search.
    if (newText.trim() === text.trim()) return setText(newText);
    if (text.length >= MIN_QUERY_LENGTH) {
      reportSearchView(text);
      isSubmitted.current = false;
    } else {
      lastQuery.spoken = '';
    }
    lastQuery.typed = newText;
    isVoice.current = false;
    startOverWith(newText);
  };

  const handlePhrase = useCallback(
    (spokenPhrase: string) => {
      isVoice.current = true;
      startOverWith(spokenPhrase);
    },
    [startOverWith],
  );

  const clear = () => {
    lastQuery.typed = '';
    lastQuery.spoken = '';
    isVoice.current = false;
    isSubmitted.current = false;
    startOverWith('');
  };

  // When the user signs out, clear the page for the next user of this phone.
  const userId = useSignedInUserId();
  const clearOnSignOut = useEffectEvent(clear);
  useEffect(() => (userId ? () => clearOnSignOut() : undefined), [userId]);

  const handleSubmit = () => {
    analyticsTracker.track('search_more_results_enter_press', { eventAction: text });
    lastQuery.typed = text;
    isSubmitted.current = true;
  };

  const searchTab = (newTab: ResultTab, filter: StoryFilter) => {
    // Cancel the debounced search, which would replace the tab's results with those of all types.
    clearTimeout(debounceTimer.current);
    setTab(newTab);
    setStoryFilter(filter);
    void runSearch(createTabQuery(text, isVoice.current, newTab, filter));
  };
  const chooseTab = (newTab: ResultTab) => {
    reportSearchView(`${text}/${newTab}`);
    searchTab(newTab, NO_STORY_FILTER);
  };

  const retrySearch = useCallback(() => {
    if (results?.status === 'failed') void runSearch(results.search);
  }, [results, runSearch]);
  const leaveOfflineView = useCallback(() => {
    setIsOfflineViewOpen(false);
    retrySearch();
  }, [retrySearch]);
  // Outside the offline view, the error view retries failed searches.
  useAutoRetry(() => isOfflineViewOpen && leaveOfflineView());
  const tryLeavingOfflineView = useCallback(async () => {
    if ((await refreshConnection()) !== 'none') leaveOfflineView();
  }, [leaveOfflineView]);

  const loadMore = useCallback(() => {
    isSubmitted.current = true;
    void loadNextPage();
  }, [loadNextPage]);

  const query = results?.search.query ?? '';
  const openItem = useCallback(
    (item: SearchResultItem, index: number) =>
      openResult(item, index, {
        navigation,
        routeName,
        query,
        sourceWidget: isSubmitted.current ? tab : 'Search',
      }),
    [navigation, routeName, query, tab],
  );
  const openRecentItem = useCallback(
    (item: SearchResultItem) =>
      openContent(item, { navigation, routeName, query: '', sourceWidget: 'Search' }),
    [navigation, routeName],
  );

  const content = useMemo(
    () => ({
      results,
      isOfflineViewOpen,
      canSearch: isSearchable(text),
      openItem,
      openRecentItem,
      loadMore,
      retrySearch,
      tryLeavingOfflineView,
    }),
    [
      results,
      isOfflineViewOpen,
      text,
      openItem,
      openRecentItem,
      loadMore,
      retrySearch,
      tryLeavingOfflineView,
    ],
  );
  return {
    text,
    tab,
    storyFilter,
    handleTyping,
    handlePhrase,
    clear,
    handleSubmit,
    handleFocusChange(isFocused: boolean) {
      setIsFieldFocused(isFocused);
      if (isFocused) isSubmitted.current = false;
    },
    chooseTab,
    filterStories: (filter: StoryFilter) => searchTab('Stories', filter),
    content,
  };
}
