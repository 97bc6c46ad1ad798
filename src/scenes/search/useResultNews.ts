import { useEffect, useRef } from 'react';
import { announceNext } from '@/platform/screenReader';
import type { SearchQuery } from '@/store/requests/searchRequests';
import { useAppNavigation } from '@/utils/appNavigation';
import { resultNews } from './resultNews';
import type { Results } from './useResults';

/** Whoever hears the keys takes seconds to find the next one. By then, there are results for what they have typed. */
const NEXT_KEY = 2500;

/** Says what was found to whoever hears the screen: once, and when they have finished typing. `text` changes with each key. */
export function useResultNews(results: Results | undefined, text: string, isInField: boolean): void {
  const navigation = useAppNavigation();
  const said = useRef<SearchQuery>(undefined);
  useEffect(() => {
    if (results?.status !== 'ready' || results.search === said.current) return;
    const { search } = results;
    const isTyping = isInField && !search.isVoice && !search.type;
    const saying = setTimeout(
      () => {
        said.current = search;
        if (navigation.isFocused()) announceNext(resultNews(results));
      },
      isTyping ? NEXT_KEY : 0,
    );
    return () => clearTimeout(saying);
  }, [results, text, isInField, navigation]);
}
