import { SCREENS } from '@/constants/screens';
import type { OnboardingRefineState, RefinePage } from '../types';

export type RefinePageKey =
  'streamingNow' | 'forYou' | 'forYouMoviesAndShows' | 'similarMovies' | 'profileLiked';

/** Where each page whose list can be narrowed keeps how it is. */
const KEYS: Record<string, RefinePageKey | undefined> = {
  [SCREENS.FOR_YOU]: 'forYou',
  [SCREENS.FOR_YOU_SHOWS_AND_MOVIES]: 'forYouMoviesAndShows',
  [SCREENS.NEW]: 'streamingNow',
  [SCREENS.SIMILAR_TITLES]: 'similarMovies',
  [SCREENS.PROFILE_LIKED_MOVIES]: 'profileLiked',
};
export const refinePageKey = (pageName = '') => KEYS[pageName];

/** How a page is narrowed. The New tab keeps that together with its pills. */
export function refinedPage({ refine, newRefine }: OnboardingRefineState, pageName = ''): RefinePage {
  const key = KEYS[pageName] ?? 'similarMovies';
  return key === 'streamingNow' ? newRefine.streamingNow : refine[key];
}
