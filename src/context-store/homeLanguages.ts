import { getPreferredLanguages } from '@/analytics/analyticsParams';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { contextStore } from './contextStore';

/** The languages for Home's content: the chosen ones or, while `isNonOnboarded` is set, all of them. */
export function homeLanguages(): string {
  const { data, selectedLanguages } = getOnboardingData(store.getState()).languages;
  const { isNonOnboarded } = contextStore.getState().onboardUser;
  return getPreferredLanguages(isNonOnboarded ? data : selectedLanguages);
}

/** The language parameter for a widget's request. Undefined if the widget's content doesn't depend on the language. */
export const homeLanguageParam = (isLanguageSpecific: boolean): string | undefined =>
  isLanguageSpecific ? homeLanguages() : undefined;
