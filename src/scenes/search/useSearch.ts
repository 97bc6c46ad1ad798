import { useCallback, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { useRoute } from '@react-navigation/native';
import { useSignedInUserId } from '@/account/currentUser';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { refreshConnection } from '@/platform/network';
import { useAutoRetry } from '@/platform/useLoad';
import { isOffline as isPhoneOffline } from '@/platform/whenConnected';
import type { SearchResultItem } from '@/store/reducers/searchResults';
import { useAppNavigation } from '@/utils/appNavigation';
import { lastQuery } from './lastQuery';
import { openResult, openItem } from './openResult';
import { reportFirstResults, reportSearchView } from './searchEvents';
import { createSearchQuery, createTabQuery, type ResultTab } from './searchQuery';
import { ALL_STORIES, type StoryFilter } from './stories/storyFilter';
import { useAnnounceResults } from './useAnnounceResults';
import { useResults } from './useResults';

/** The debounce time while the user is typing. */
const DEBOUNCE_TIME = 1500;
const MIN_QUERY_LENGTH = 2;

const isSearchable = (text: string) => text.trim().length >= MIN_QUERY_LENGTH;

/** The text, the tab and the results of a search page. */
export function useSearch() {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();
  const { results, ask, askForMore, forget } = useResults();
  const [text, setText] = useState('');
  const [isInField, setInField] = useState(false);
  useAnnounceResults(results, text, isInField);
  const [tab, setTab] = useState<ResultTab>('All');
  const [stories, setStories] = useState(ALL_STORIES);
  /** Whether the page was opened offline and hasn't been online yet. Going offline later hides nothing. */
  const [isOffline, setOffline] = useState(isPhoneOffline);
  const isVoice = useRef(false);
  /** Whether the user has asked for these results explicitly, with the search key or "More results". */
  const isSubmitted = useRef(false);
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(pause.current), []);

  const search = useCallback(
    async (query: string) => {
      isSubmitted.current = false;
      lastQuery.typed = query;
      analyticsTracker.trackAppsFlyerEvents('searched');
      reportSearchView(query);
      const answer = await ask(createSearchQuery(query, isVoice.current));
      if (answer?.result?.length) reportFirstResults(query, routeName);
    },
    [ask, routeName],
  );

  const changeText = useCallback(
    (next: string) => {
      forget();
      setText(next);
      setTab('All');
      clearTimeout(pause.current);
      if (isSearchable(next)) pause.current = setTimeout(() => void search(next), DEBOUNCE_TIME);
    },
    [forget, search],
  );

  const type = (next: string) => {
    // Keyboards add a space after each completed word, which doesn't change the search.
    if (next.trim() === text.trim()) return setText(next);
    if (text.length >= MIN_QUERY_LENGTH) {
      reportSearchView(text);
      isSubmitted.current = false;
    } else {
      lastQuery.voice = '';
    }
    lastQuery.typed = next;
    isVoice.current = false;
    changeText(next);
  };

  const say = useCallback(
    (phrase: string) => {
      isVoice.current = true;
      changeText(phrase);
    },
    [changeText],
  );

  const clear = () => {
    lastQuery.typed = '';
    lastQuery.voice = '';
    isVoice.current = false;
    isSubmitted.current = false;
    changeText('');
  };

  // Clear the page for the next user of this phone.
  const userId = useSignedInUserId();
  const forgetSearch = useEffectEvent(clear);
  useEffect(() => (userId ? () => forgetSearch() : undefined), [userId]);

  const submit = () => {
    analyticsTracker.track('search_more_results_enter_press', { eventAction: text });
    lastQuery.typed = text;
    isSubmitted.current = true;
  };

  const searchTab = (wanted: ResultTab, filter: StoryFilter) => {
    // Cancel the debounced search, which would cover everything.
    clearTimeout(pause.current);
    setTab(wanted);
    setStories(filter);
    void ask(createTabQuery(text, isVoice.current, wanted, filter));
  };
  const chooseTab = (wanted: ResultTab) => {
    reportSearchView(`${text}/${wanted}`);
    searchTab(wanted, ALL_STORIES);
  };

  const searchAgain = useCallback(() => {
    if (results?.status === 'failed') void ask(results.search);
  }, [results, ask]);
  const goOnline = useCallback(() => {
    setOffline(false);
    searchAgain();
  }, [searchAgain]);
  // Once online, the error view retries failed searches.
  useAutoRetry(() => isOffline && goOnline());
  const checkConnection = useCallback(async () => {
    if ((await refreshConnection()) !== 'none') goOnline();
  }, [goOnline]);

  const loadMore = useCallback(() => {
    isSubmitted.current = true;
    void askForMore();
  }, [askForMore]);

  const query = results?.search.query ?? '';
  const open = useCallback(
    (item: SearchResultItem, place: number) =>
      openResult(item, place, {
        navigation,
        routeName,
        query,
        sourceWidget: isSubmitted.current ? tab : 'Search',
      }),
    [navigation, routeName, query, tab],
  );
  const openAgain = useCallback(
    (item: SearchResultItem) => openItem(item, { navigation, routeName, query: '', sourceWidget: 'Search' }),
    [navigation, routeName],
  );

  const content = useMemo(
    () => ({
      results,
      isOffline,
      hasText: isSearchable(text),
      open,
      openAgain,
      loadMore,
      searchAgain,
      checkConnection,
    }),
    [results, isOffline, text, open, openAgain, loadMore, searchAgain, checkConnection],
  );
  return {
    text,
    tab,
    stories,
    type,
    say,
    clear,
    submit,
    focus(isNowInField: boolean) {
      setInField(isNowInField);
      if (isNowInField) isSubmitted.current = false;
    },
    chooseTab,
    filterStories: (filter: StoryFilter) => searchTab('Stories', filter),
    content,
  };
}
