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

/** Keeps what the engine went by. Events tell it, and For You offers only such languages, genres and services. */
export function keepRecommendationBasis({ type, userpref }: RecommendationAnswer = {}): void {
  store.dispatch(setLanguageOnboardingType(type));
  store.dispatch(setGenresOnboardingType(type));
  // The pane that reads it opens later, so nobody has to be told.
  const { streamingServices } = contextStore.getState();
  streamingServices.onBoardingType = type;
  if (type !== 'postonboarding' || !userpref) return;
  store.dispatch(setLanguagesFromRecommendation(userpref.language?.split(',')));
  store.dispatch(setGenresFromRecommendation(userpref.genreIds));
  streamingServices.providerFromRecommendation = userpref.providerIds;
}
