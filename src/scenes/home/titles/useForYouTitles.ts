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

type ForYouAnswer = { result?: TitleRecord[]; type?: string };

type ForYouTitlesOptions = {
  /** Returns the request's parameters, based on the current preferences. The languages are added to them. */
  getBody: (isFirstRequest: boolean) => object;
  onAnswer?: (answer: ForYouAnswer) => void;
};

/**
 * Loads recommendations for users who have finished choosing their preferences, with at least one language. For others,
 * the row is hidden, as it is while its titles can't be loaded.
 */
export function useForYouTitles({ getBody, onAnswer }: ForYouTitlesOptions) {
  const isOnboarded = useContextStore((state) => state.onboardUser.isNonOnboarded === false);
  const lang = useSelector((state: RootState) =>
    getPreferredLanguages(getOnboardingData(state).languages.selectedLanguages),
  );
  const [found, setFound] = useState<TitleRecord[]>([]);
  const titles = usePageTitles(found);
  const isFirstRequest = useRef(true);

  const load = async (isCurrent: () => boolean) => {
    if (!isOnboarded || !lang) return true;
    const body = { lang, ...getBody(isFirstRequest.current) };
    isFirstRequest.current = false;
    const { data } = await corvidApi.fetchRecommendationsV3(body);
    if (!isCurrent()) return false;
    const answer = data?.data as ForYouAnswer | undefined;
    if (!answer) return false;
    onAnswer?.(answer);
    setFound(removeDuplicates(answer.result ?? []));
    return true;
  };
  const outcome = useWidgetLoad(load, titles.length > 0, lang);

  return { isShown: isOnboarded && !!lang, titles, isLoading: outcome === 'coming' };
}
