import { getPreferredLanguages } from '@/analytics/analyticsParams';
import { getOnboardingData } from '@/store/selectors';
import { store } from '@/store/store';
import { contextStore } from './contextStore';

/** The languages that Home asks its content for: all of them until the person has finished choosing some. */
export function homeLanguages(): string {
  const { data, selectedLanguages } = getOnboardingData(store.getState()).languages;
  const { isNonOnboarded } = contextStore.getState().onboardUser;
  return getPreferredLanguages(isNonOnboarded ? data : selectedLanguages);
}

/** The query value of a widget's request; only some widgets have content by language. */
export const homeLanguageParam = (isLanguageSpecific: boolean): string | undefined =>
  isLanguageSpecific ? homeLanguages() : undefined;
