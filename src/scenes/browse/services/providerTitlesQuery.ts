import type { OnboardingRefineState } from '@/store/types';

type Wish = {
  page?: number;
  /** The how manieth pull at the top, from 1 to 10. */
  refreshCount?: number;
};

/** Asks for all that a service has, whatever the person prefers elsewhere. */
export function providerTitlesQuery(state: OnboardingRefineState, service: string | undefined, wish: Wish) {
  const { page, refreshCount } = wish;
  return {
    limit: 10,
    release_status: state.refine.forYouMoviesAndShows.sortType,
    provider: service,
    ...(page && { page }),
    ...(refreshCount && { refresh: true, refreshCount }),
  };
}
