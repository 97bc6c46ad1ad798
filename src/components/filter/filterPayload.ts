import { choicesToSend, narrowingPanes, NO_CHOICES } from '@/store/shared/filterKinds';
import { refinedPage } from '@/store/shared/refinePages';
import type { OnboardingRefineState, RefineFilterPayload, RefinePage } from '@/store/types';
import { PILLS, type PillName } from './quickPills';

type State = OnboardingRefineState;
type Payload = RefineFilterPayload & { pageName: string };

const pillsAndSort = ({ filter, sortType }: RefinePage): RefineFilterPayload => ({
  filterByMovies: !!filter.filterByMovies,
  filterByShows: !!filter.filterByShows,
  filterByMyProviders: !!filter.filterByMyProviders,
  filterByFreeProviders: !!filter.filterByFreeProviders,
  is_subscribed: filter.is_subscribed,
  sortType,
});

/** The filter in force on a page. */
export function appliedFilter(state: State, pageName: string): Payload {
  const page = refinedPage(state, pageName);
  return { pageName, ...choicesToSend(page.filter, 'applied'), ...pillsAndSort(page) };
}

/** The filter that the ticks of the Refine screen make, beside the pills in force. */
export function tickedFilter(state: State, pageName: string): Payload {
  const page = refinedPage(state, pageName);
  const ticks = choicesToSend(page, 'ticked');
  const pills = pillsAndSort(page);
  return {
    pageName,
    ...ticks,
    ...pills,
    // What was ticked after a pill about the same is what the person wants now.
    filterByMyProviders: pills.filterByMyProviders && !ticks.filterByStreamingServices?.length,
    filterByFreeProviders: pills.filterByFreeProviders && !ticks.filterByPrices?.length,
  };
}

const NO_PILLS: RefineFilterPayload = {
  filterByMovies: false,
  filterByShows: false,
  filterByMyProviders: false,
  filterByFreeProviders: false,
};

/** The filter in force after a tap on a pill: only one of them is on at a time. `lit` was on before. */
export function filterAfterPill(state: State, pageName: string, name: PillName, lit?: PillName): Payload {
  const { flag, staysOn, isAbout = [] } = PILLS[name];
  return {
    ...appliedFilter(state, pageName),
    ...NO_PILLS,
    // Somebody who has not seen it lit has not turned it off.
    ...(lit === 'My Subscription' && { is_subscribed: false }),
    ...Object.fromEntries(isAbout.map((choices) => [choices, []])),
    [flag]: staysOn || name !== lit,
  };
}

/** Takes back what the Refine screen has narrowed, and leaves the pills. */
export const filterWithoutChoices = (state: State, pageName: string): Payload => ({
  pageName,
  ...NO_CHOICES,
  ...pillsAndSort(refinedPage(state, pageName)),
});

/** Takes back everything but the sort. */
export const noFilter = (state: State, pageName: string): Payload => ({
  pageName,
  ...NO_CHOICES,
  sortType: refinedPage(state, pageName).sortType,
});

/** How many kinds of choices narrow a page; the badge of its Filter button. */
export const countOfChoices = (state: State, pageName: string): number =>
  narrowingPanes(refinedPage(state, pageName).filter, 'applied').length;
