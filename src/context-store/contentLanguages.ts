import { getPreferredLanguages } from '@/analytics/analyticsParams';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { contextStore } from './contextStore';

/**
 * Returns the names of the languages to request content in, joined by commas: all languages until the app knows that
 * the user has completed onboarding, and then the ones that they have chosen.
 */
export function getContentLanguages(): string {
  const { data, selectedLanguages } = getOnboardingData(store.getState()).languages;
  const { isNonOnboarded } = contextStore.getState().onboardUser;
  return getPreferredLanguages(isNonOnboarded ? data : selectedLanguages);
}

/** Returns the language parameter of a widget or grid, or undefined if its content doesn't depend on the language. */
export const getContentLanguageParam = (isLanguageSpecific: boolean): string | undefined =>
  isLanguageSpecific ? getContentLanguages() : undefined;
