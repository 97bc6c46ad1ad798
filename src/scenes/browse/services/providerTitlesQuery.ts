import { getPreferredLanguages } from '@/analytics/analyticsParams';
import type { OnboardingRefineState } from '@/store/types';
import { commaSeparatedValues } from '@/utils/values';

type Wish = {
  /** The first page of a visit speaks of no language: the service shows all that it has. */
  isFirst?: boolean;
  page?: number;
  /** The how manieth pull at the top, from 1 to 10. */
  refreshCount?: number;
};

/** Asks for what a service has, while nobody has narrowed it. */
export function providerTitlesQuery(state: OnboardingRefineState, service: string | undefined, wish: Wish) {
  const { isFirst = false, page, refreshCount } = wish;
  return {
    limit: 10,
    release_status: state.refine.forYouMoviesAndShows.sortType,
    language: isFirst ? null : getPreferredLanguages(state.languages.selectedLanguages),
    provider: service,
    genre: commaSeparatedValues(state.onboardGenres.selectedGenres, 'name') || null,
    ...(page && { page }),
    ...(refreshCount && { refresh: true, refreshCount }),
  };
}
