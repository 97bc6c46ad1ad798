import { contextStore } from '@/context-store/contextStore';
import {
  setGenresFromRecommendation,
  setGenresOnboardingType,
  setLanguageOnboardingType,
  setLanguagesFromRecommendation,
} from '@/store/actions/preferences';
import { store } from '@/store/store';

export type RecommendationAnswer = {
  type?: string;
  userpref?: { language?: string; genreIds?: string[]; providerIds?: string[] };
};

/** Stores what recommendations are based on. Events report it, and For You derives its filter options from it. */
export function keepRecommendationBasis({ type, userpref }: RecommendationAnswer = {}): void {
  store.dispatch(setLanguageOnboardingType(type));
  store.dispatch(setGenresOnboardingType(type));
  // Mutated without an action, because the pane that reads this opens later.
  const { streamingServices } = contextStore.getState();
  streamingServices.onBoardingType = type;
  if (type !== 'postonboarding' || !userpref) return;
  store.dispatch(setLanguagesFromRecommendation(userpref.language?.split(',')));
  store.dispatch(setGenresFromRecommendation(userpref.genreIds));
  streamingServices.providerFromRecommendation = userpref.providerIds;
}
