import { useEffect, useRef } from 'react';
import { queueAnnouncement } from '@/platform/screenReader';
import type { SearchQuery } from '@/store/requests/searchRequests';
import { useAppNavigation } from '@/utils/appNavigation';
import { getResultAnnouncement } from './resultAnnouncement';
import type { Results } from './useResults';

/**
 * Screen reader users may need a few seconds to find the next key. Wait this long before announcing the results,
 * because the text may only be half typed.
 */
const TYPING_TIMEOUT = 2500;

/**
 * Lets screen readers announce the results, once per search and after the user has finished typing. The delay restarts
 * whenever `text` changes.
 */
export function useAnnounceResults(
  results: Results | undefined,
  text: string,
  isFieldFocused: boolean,
): void {
  const navigation = useAppNavigation();
  const announcedSearch = useRef<SearchQuery>(undefined);
  useEffect(() => {
    if (results?.status !== 'loaded' || results.search === announcedSearch.current) return;
    const { search } = results;
    const mayBeTyping = isFieldFocused && !search.isVoice && !search.type;
    const timer = setTimeout(
      () => {
        announcedSearch.current = search;
        if (navigation.isFocused()) queueAnnouncement(getResultAnnouncement(results));
      },
      mayBeTyping ? TYPING_TIMEOUT : 0,
    );
    return () => clearTimeout(timer);
  }, [results, text, isFieldFocused, navigation]);
}
