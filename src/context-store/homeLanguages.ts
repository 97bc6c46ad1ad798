import { getPreferredLanguages } from '@/analytics/analyticsParams';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { contextStore } from './contextStore';

/**
 * Returns the names of the languages for Home's content, joined by commas: the user's own or, while `isNonOnboarded` is
 * set, all of them.
 */
export function getHomeLanguages(): string {
  const { data, selectedLanguages } = getOnboardingData(store.getState()).languages;
  const { isNonOnboarded } = contextStore.getState().onboardUser;
  return getPreferredLanguages(isNonOnboarded ? data : selectedLanguages);
}

/** Returns a widget's language parameter, or undefined if its content doesn't depend on the language. */
export const getHomeLanguageParam = (isLanguageSpecific: boolean): string | undefined =>
  isLanguageSpecific ? getHomeLanguages() : undefined;
