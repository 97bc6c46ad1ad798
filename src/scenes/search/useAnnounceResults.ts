import { useEffect, useRef } from 'react';
import { queueAnnouncement } from '@/platform/screenReader';
import type { SearchQuery } from '@/store/requests/searchRequests';
import { useAppNavigation } from '@/utils/appNavigation';
import { getResultAnnouncement } from './resultAnnouncement';
import type { Results } from './useResults';

/**
 * Users of screen readers may take seconds to find the next key. Until then, don't announce results for half-typed
 * text.
 */
const TYPING_TIMEOUT = 2500;

/**
 * Announces the results to screen readers, once per search and after the user has finished typing. Each change of
 * `text` restarts the delay.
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
