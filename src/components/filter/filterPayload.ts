import { getChoicesToSend, getActiveFilterPanes, NO_REFINE_CHOICES } from '@/store/shared/filterKinds';
import { getFilterState } from '@/store/shared/refinePages';
import type { OnboardingRefineState, RefineFilterPayload, RefinePage } from '@/store/types';
import { PILLS, type PillName } from './quickPills';

type State = OnboardingRefineState;
type Payload = RefineFilterPayload & { pageName: string };

const getPillsAndSort = ({ filter, sortType }: RefinePage): RefineFilterPayload => ({
  filterByMovies: !!filter.filterByMovies,
  filterByShows: !!filter.filterByShows,
  filterByMyProviders: !!filter.filterByMyProviders,
  filterByFreeProviders: !!filter.filterByFreeProviders,
  is_subscribed: filter.is_subscribed,
  sortType,
});

export function getAppliedFilter(state: State, pageName: string): Payload {
  const filterState = getFilterState(state, pageName);
  return { pageName, ...getChoicesToSend(filterState.filter, 'applied'), ...getPillsAndSort(filterState) };
}

/** Returns the filter made up of the Refine screen's pending choices and the active pills. */
export function getPendingFilter(state: State, pageName: string): Payload {
  const filterState = getFilterState(state, pageName);
  const choices = getChoicesToSend(filterState, 'pending');
  const pills = getPillsAndSort(filterState);
  return {
    pageName,
    ...choices,
    ...pills,
    // The user selected services or prices after tapping the matching pill, so the selection overrides the pill.
    filterByMyProviders: pills.filterByMyProviders && !choices.filterByStreamingServices?.length,
    filterByFreeProviders: pills.filterByFreeProviders && !choices.filterByPrices?.length,
  };
}

const NO_PILLS: RefineFilterPayload = {
  filterByMovies: false,
  filterByShows: false,
  filterByMyProviders: false,
  filterByFreeProviders: false,
};

/** Returns the filter after a tap on a pill. Only one pill can be active at a time. */
export function getFilterAfterPillTap(
  state: State,
  pageName: string,
  { tappedPill, activePill }: { tappedPill: PillName; activePill?: PillName },
): Payload {
  const { flag, cannotBeTurnedOff, conflictingFilters = [] } = PILLS[tappedPill];
  return {
    ...getAppliedFilter(state, pageName),
    ...NO_PILLS,
    // Only turn off "My Subscription" if the user saw that it was on. Otherwise, keep the stored value: undefined
    // stands for the default, which depends on the other filters.
    ...(activePill === 'My Subscription' && { is_subscribed: false }),
    ...Object.fromEntries(conflictingFilters.map((field) => [field, []])),
    [flag]: cannotBeTurnedOff || tappedPill !== activePill,
  };
}

/** Returns a filter without the Refine screen's choices, but with the pills and the sort order. */
export const getFilterWithPillsOnly = (state: State, pageName: string): Payload => ({
  pageName,
  ...NO_REFINE_CHOICES,
  ...getPillsAndSort(getFilterState(state, pageName)),
});

/** Returns a filter with nothing but the sort order. */
export const getEmptyFilter = (state: State, pageName: string): Payload => ({
  pageName,
  ...NO_REFINE_CHOICES,
  sortType: getFilterState(state, pageName).sortType,
});

/** Returns how many kinds of filters are active on a page, for the badge of its Filter button. */
export const countActiveFilterPanes = (state: State, pageName: string): number =>
  getActiveFilterPanes(getFilterState(state, pageName).filter, 'applied').length;
