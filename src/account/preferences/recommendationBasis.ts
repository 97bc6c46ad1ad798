import { contextStore } from '@/context-store/contextStore';
import {
  setGenresFromRecommendation,
  setGenresOnboardingType,
  setLanguageOnboardingType,
  setLanguagesFromRecommendation,
} from '@/store/actions/preferences';
import { store } from '@/store/store';

export type RecommendationBasis = {
  type?: string;
  userpref?: { language?: string; genreIds?: string[]; providerIds?: string[] };
};

/**
 * Stores what the recommendations are based on. Analytics events include it, and For You derives its filter options
 * from it.
 */
export function storeRecommendationBasis({ type, userpref }: RecommendationBasis = {}): void {
  store.dispatch(setLanguageOnboardingType(type));
  store.dispatch(setGenresOnboardingType(type));
  // Mutate the context store without an action, because only the filters read these fields, and they open later.
  const { streamingServices } = contextStore.getState();
  streamingServices.onBoardingType = type;
  if (type !== 'postonboarding' || !userpref) return;
  store.dispatch(setLanguagesFromRecommendation(userpref.language?.split(',')));
  store.dispatch(setGenresFromRecommendation(userpref.genreIds));
  streamingServices.providerFromRecommendation = userpref.providerIds;
}
