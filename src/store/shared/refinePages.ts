import { SCREENS } from '@/constants/screens';
import type { OnboardingRefineState, RefinePage } from '../types';

export type RefinePageKey =
  'streamingNow' | 'forYou' | 'forYouMoviesAndShows' | 'similarMovies' | 'profileLiked';

/** The key of each page's filter state. */
const REFINE_PAGE_KEYS: Record<string, RefinePageKey | undefined> = {
  [SCREENS.FOR_YOU]: 'forYou',
  [SCREENS.FOR_YOU_SHOWS_AND_MOVIES]: 'forYouMoviesAndShows',
  // The streaming calendar
  [SCREENS.NEW]: 'streamingNow',
  [SCREENS.SIMILAR_TITLES]: 'similarMovies',
  [SCREENS.PROFILE_LIKED_MOVIES]: 'profileLiked',
};
export const getRefinePageKey = (pageName = '') => REFINE_PAGE_KEYS[pageName];

/** Pages without their own filter state use that of similar titles. The calendar's is in `newRefine`. */
export function getFilterState({ refine, newRefine }: OnboardingRefineState, pageName = ''): RefinePage {
  const key = REFINE_PAGE_KEYS[pageName] ?? 'similarMovies';
  return key === 'streamingNow' ? newRefine.streamingNow : refine[key];
}
