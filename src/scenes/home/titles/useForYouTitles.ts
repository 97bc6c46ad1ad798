import { useRef } from 'react';
import { useSelector } from 'react-redux';
import { markTitleFlags } from '@/account/titles/markTitleFlags';
import { getPreferredLanguages } from '@/analytics/analyticsParams';
import { corvidApi } from '@/api/corvidApi';
import { useWidgetLoad } from '@/components/widget/widgetOutcomes';
import type { TitleRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { newestAnswer } from '@/utils/newestAnswer';
import { newEntries } from '@/utils/title/titleIdentity';
import { useSectionTitles } from './useSectionTitles';

type ForYouAnswer = { result?: TitleRecord[]; type?: string };

type ForYouTitles = {
  section: string;
  /** What the row asks for, from the preferences of the moment. The languages come on top. */
  bodyOf: (isFirstRequest: boolean) => object;
  onAnswer?: (answer: ForYouAnswer) => void;
};

/**
 * Recommendations for people who have finished choosing their preferences and speak at least one language. For anybody
 * else the row stays away, and so it does while its titles cannot be loaded.
 */
export function useForYouTitles({ section, bodyOf, onAnswer }: ForYouTitles) {
  const isOnboarded = useContextStore((state) => state.onboardUser.isNonOnboarded === false);
  const lang = useSelector((state: RootState) =>
    getPreferredLanguages(getOnboardingData(state).languages.selectedLanguages),
  );
  const titles = useSectionTitles(section);
  const isFirstRequest = useRef(true);

  const load = async () => {
    if (!isOnboarded || !lang) return true;
    const body = { lang, ...bodyOf(isFirstRequest.current) };
    isFirstRequest.current = false;
    const { data } = await newestAnswer(section, corvidApi.fetchRecommendationsV3(body));
    const answer = data?.data as ForYouAnswer | undefined;
    if (!answer) return false;
    onAnswer?.(answer);
    const found = newEntries(answer.result ?? []);
    actionDispatch('FETCH_SECTION_DATA_SUCCESS', { section, data: markTitleFlags(found) });
    return true;
  };
  const outcome = useWidgetLoad(load, titles.length > 0, lang);

  return { isShown: isOnboarded && !!lang, titles, isLoading: outcome === 'coming' };
}
