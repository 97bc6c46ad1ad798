import { useEffect, useRef } from 'react';
import { queueAnnouncement } from '@/platform/screenReader';
import type { SearchQuery } from '@/store/requests/searchRequests';
import { useAppNavigation } from '@/utils/appNavigation';
import { getResultAnnouncement } from './resultAnnouncement';
import type { Results } from './useResults';

/**
 * Screen reader users may take seconds to find the next key. Don't announce results for half-typed text in the
 * meantime.
 */
const TYPING_TIMEOUT = 2500;

/**
 * Announces the results to screen readers: once per search, and after the user has finished typing. `text` restarts the
 * wait with each key.
 */
export function useAnnounceResults(results: Results | undefined, text: string, isInField: boolean): void {
  const navigation = useAppNavigation();
  const said = useRef<SearchQuery>(undefined);
  useEffect(() => {
    if (results?.status !== 'ready' || results.search === said.current) return;
    const { search } = results;
    const isTyping = isInField && !search.isVoice && !search.type;
    const saying = setTimeout(
      () => {
        said.current = search;
        if (navigation.isFocused()) queueAnnouncement(getResultAnnouncement(results));
      },
      isTyping ? TYPING_TIMEOUT : 0,
    );
    return () => clearTimeout(saying);
  }, [results, text, isInField, navigation]);
}
