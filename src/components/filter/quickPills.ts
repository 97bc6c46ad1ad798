import type { RootState } from '@/store/rootReducers';
import { getOnboardingData, getUserData } from '@/store/selectors';
import { getActiveFilterPanes } from '@/store/shared/filterKinds';
import { getFilterState } from '@/store/shared/refinePages';
import type { CalendarPills, RefineFilterPayload, RefinePage } from '@/store/types';

export type PillName = 'My Subscription' | 'Free' | 'All' | 'Movies' | 'Shows' | 'My Providers';

type PillFlag = keyof Pick<
  RefineFilterPayload,
  | 'is_subscribed'
  | 'filterByFreeProviders'
  | 'filterByAll'
  | 'filterByMovies'
  | 'filterByShows'
  | 'filterByMyProviders'
>;

type Pill = {
  flag: PillFlag;
  cannotBeTurnedOff?: boolean;
  /** Choices on the Refine screen that can't be combined with this pill. Whichever the user selects last wins. */
  conflictingFilters?: ('filterByStreamingServices' | 'filterByPrices')[];
  calendarAction?: 'SELECT_ALL_SHOWS_AND_MOVIES' | 'SELECT_ALL_MOVIES' | 'SELECT_ALL_SHOWS';
  /** The start of the screen path that is reported when the pill is tapped on For You. */
  path?: '/streamingservices' | '/movies' | '/shows';
  /** Whether For You counts taps on this pill. Later events report the count and the last counted pill. */
  areTapsCounted?: boolean;
};

export const PILLS: Record<PillName, Pill> = {
  'My Subscription': {
    flag: 'is_subscribed',
    conflictingFilters: ['filterByStreamingServices', 'filterByPrices'],
    path: '/streamingservices',
  },
  Free: {
    flag: 'filterByFreeProviders',
    conflictingFilters: ['filterByPrices'],
    path: '/streamingservices',
    areTapsCounted: true,
  },
  All: { flag: 'filterByAll', cannotBeTurnedOff: true, calendarAction: 'SELECT_ALL_SHOWS_AND_MOVIES' },
  Movies: {
    flag: 'filterByMovies',
    cannotBeTurnedOff: true,
    calendarAction: 'SELECT_ALL_MOVIES',
    path: '/movies',
    areTapsCounted: true,
  },
  Shows: {
    flag: 'filterByShows',
    cannotBeTurnedOff: true,
    calendarAction: 'SELECT_ALL_SHOWS',
    path: '/shows',
    areTapsCounted: true,
  },
  'My Providers': {
    flag: 'filterByMyProviders',
    conflictingFilters: ['filterByStreamingServices'],
    path: '/streamingservices',
  },
};

/** Returns the kind of titles that the calendar shows. Empty before the user's first visit. */
export function getCalendarContentType(pills: CalendarPills): 'movie' | 'show' | 'all' | '' {
  if (pills.moviesSelected) return 'movie';
  if (pills.showsSelected) return 'show';
  return pills.allSelected ? 'all' : '';
}

const PILL_BY_CONTENT_TYPE = { movie: 'Movies', show: 'Shows', all: 'All', '': undefined } as const;

export const getActiveCalendarPill = (pills: CalendarPills): PillName | undefined =>
  PILL_BY_CONTENT_TYPE[getCalendarContentType(pills)];

export const canFilterByUserServices = (state: RootState): boolean =>
  !!getUserData(state).userId && getOnboardingData(state).ottProviders.selectedProviders.length > 0;

/**
 * Returns the pill that is active with this filter. For signed-in users without any other filter, that's "My
 * Subscription" by default. For the calendar, use `getActiveCalendarPill`.
 */
export function getPillForFilter(state: RootState, filter: RefinePage['filter']): PillName | undefined {
  if (filter.filterByFreeProviders) return 'Free';
  if (filter.filterByMovies) return 'Movies';
  if (filter.filterByShows) return 'Shows';
  if (filter.filterByMyProviders && canFilterByUserServices(state)) return 'My Providers';
  if (filter.streamingServices?.length || filter.filteredByPrices?.length) return undefined;
  const isOnByDefault = !!getUserData(state).userId && getActiveFilterPanes(filter, 'applied').length === 0;
  return (filter.is_subscribed ?? isOnByDefault) ? 'My Subscription' : undefined;
}

export const getActivePill = (state: RootState, pageName: string): PillName | undefined =>
  getPillForFilter(state, getFilterState(getOnboardingData(state), pageName).filter);
