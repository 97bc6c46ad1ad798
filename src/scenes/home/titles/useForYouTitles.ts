import { useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { markTitleFlags } from '@/account/titles/markTitleFlags';
import { getPreferredLanguages } from '@/analytics/analyticsParams';
import { corvidApi } from '@/api/corvidApi';
import type { TitleRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import { useContextStore } from '@/context-store/StoreProvider';
import { useWhenConnected } from '@/platform/whenConnected';
import type { RootState } from '@/store/rootReducers';
import { getOnboardingData } from '@/store/selectors';
import { useSectionSlot } from './useSectionSlot';

type ForYouAnswer = { result?: TitleRecord[]; type?: string };

type ForYouTitles = {
  section: string;
  /** What the row asks for, from the preferences of the moment. The languages come on top. */
  bodyOf: (isFirstRequest: boolean) => object;
  onAnswer?: (answer: ForYouAnswer) => void;
};

/** Recommendations for people who have finished choosing their preferences and speak at least one language. */
export function useForYouTitles({ section, bodyOf, onAnswer }: ForYouTitles) {
  const isOnboarded = useContextStore((state) => state.onboardUser.isNonOnboarded === false);
  const lang = useSelector((state: RootState) =>
    getPreferredLanguages(getOnboardingData(state).languages.selectedLanguages),
  );
  const { titles, isLoading: isDrawing } = useSectionSlot(section);
  const [isAsking, setIsAsking] = useState(false);
  const isFirstRequest = useRef(true);

  // Only other languages call for other titles.
  useWhenConnected(async () => {
    if (!isOnboarded || !lang) return;
    const body = { lang, ...bodyOf(isFirstRequest.current) };
    isFirstRequest.current = false;
    setIsAsking(true);
    try {
      const { data } = await corvidApi.fetchRecommendationsV3(body);
      const answer = data?.data as ForYouAnswer | undefined;
      if (answer) onAnswer?.(answer);
      if (!answer?.result?.length) throw new Error('Nothing to recommend');
      actionDispatch('FETCH_SECTION_DATA_SUCCESS', { section, data: markTitleFlags(answer.result) });
    } catch {
      actionDispatch('FETCH_SECTION_DATA_FAILURE', section);
    }
    setIsAsking(false);
  }, lang);

  return { isShown: isOnboarded && !!lang, titles, isLoading: isAsking || isDrawing };
}
