import { getPreferredLanguages } from '@/analytics/analyticsParams';
import type { OnboardingRefineState } from '@/store/types';
import { commaSeparatedValues } from '@/utils/values';

type Wish = {
  /** A visit begins with all that the service has. Only a list that is loaded anew keeps to the person's languages. */
  hasAllLanguages: boolean;
  page?: number;
  /** The how manieth pull at the top, from 1 to 10. */
  refreshCount?: number;
};

/** Asks for what a service has, while nobody has narrowed it. */
export function providerTitlesQuery(state: OnboardingRefineState, service: string | undefined, wish: Wish) {
  const { hasAllLanguages, page, refreshCount } = wish;
  return {
    limit: 10,
    release_status: state.refine.forYouMoviesAndShows.sortType,
    language: hasAllLanguages ? null : getPreferredLanguages(state.languages.selectedLanguages),
    provider: service,
    genre: commaSeparatedValues(state.onboardGenres.selectedGenres, 'name') || null,
    ...(page && { page }),
    ...(refreshCount && { refresh: true, refreshCount }),
  };
}
