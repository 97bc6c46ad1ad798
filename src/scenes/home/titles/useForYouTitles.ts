import { useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { usePageTitles } from '@/account/titles/usePageTitles';
import { getPreferredLanguages } from '@/analytics/analyticsParams';
import { corvidApi } from '@/api/corvidApi';
import { useWidgetLoad } from '@/components/widget/widgetOutcomes';
import type { TitleRecord } from '@/constants/records';
import { useContextStore } from '@/context-store/StoreProvider';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { removeDuplicates } from '@/utils/title/titleIdentity';

type ForYouResponse = { result?: TitleRecord[]; type?: string };

type ForYouTitlesOptions = {
  /** Returns the request body, without the languages. */
  getBody: (isFirstRequest: boolean) => object;
  onResponse?: (response: ForYouResponse) => void;
};

/**
 * Loads recommendations for users who have completed onboarding and chosen at least one language. For others, `isShown`
 * is false.
 */
export function useForYouTitles({ getBody, onResponse }: ForYouTitlesOptions) {
  const isOnboarded = useContextStore((state) => state.onboardUser.isNonOnboarded === false);
  const lang = useSelector((state: RootState) =>
    getPreferredLanguages(getOnboardingData(state).languages.selectedLanguages),
  );
  const [loadedTitles, setLoadedTitles] = useState<TitleRecord[]>([]);
  const titles = usePageTitles(loadedTitles);
  const isFirstRequest = useRef(true);

  const load = async (isCurrent: () => boolean) => {
    if (!isOnboarded || !lang) return true;
    const body = { lang, ...getBody(isFirstRequest.current) };
    isFirstRequest.current = false;
    const { data } = await corvidApi.fetchRecommendationsV3(body);
    if (!isCurrent()) return false;
    const response = data?.data as ForYouResponse | undefined;
    if (!response) return false;
    onResponse?.(response);
    setLoadedTitles(removeDuplicates(response.result ?? []));
    return true;
  };
  const outcome = useWidgetLoad(load, titles.length > 0, lang);

  return { isShown: isOnboarded && !!lang, titles, isLoading: outcome === 'loading' };
}
