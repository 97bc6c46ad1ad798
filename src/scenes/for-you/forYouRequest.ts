import { appliedFilter, tasteOf } from '@/components/filter/filterPayload';
import { activePill } from '@/components/filter/quickPills';
import { SCREENS } from '@/constants/screens';
import { getParamsForFilteredRecommendations } from '@/store/shared/requestParams';
import type { OnboardingRefineState } from '@/store/types';

type Wish = {
  isSignedIn: boolean;
  /** A further page. */
  page?: number;
  /** The how manieth pull at the top, from 1 to 10. The server answers each with other titles. */
  refreshCount?: number;
};

/** Asks for titles by what the person likes in general. */
export function tasteRequest(state: OnboardingRefineState, { isSignedIn, page, refreshCount }: Wish) {
  const { movie_liked_ids, movie_unliked_ids, show_liked_ids, show_unliked_ids, ...body } =
    getParamsForFilteredRecommendations(tasteOf(state));
  const { limit, lang, providers, genres, casts, crews, is_onboarding } = body;
  return {
    ...{ limit, lang, movie_liked_ids, movie_unliked_ids, show_liked_ids, show_unliked_ids },
    ...{ providers, genres, casts, crews, is_onboarding },
    sort: state.refine.forYou.sortType,
    isRefine: false,
    is_subscribed: activePill(state.refine.forYou.filter, isSignedIn) === 'My Subscription',
    ...(refreshCount && { refresh: true, refreshCount }),
    ...(page && { page }),
  };
}

/** Asks for a further page of the titles that the filter in force lets through. */
export function filteredPageRequest(state: OnboardingRefineState, page: number) {
  const filter = appliedFilter(state, SCREENS.FOR_YOU);
  return getParamsForFilteredRecommendations(
    {
      ...filter,
      // The pill "My Providers" keeps no services of its own.
      ...(filter.filterByMyProviders && { filterByStreamingServices: state.ottProviders.selectedProviders }),
      isRefine: true,
    },
    true,
    page,
  );
}
