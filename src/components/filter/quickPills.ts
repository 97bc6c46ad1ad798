import type { RootState } from '@/store/rootReducers';
import { getOnboardingData, getUserData } from '@/store/selectors';
import { narrowingPanes } from '@/store/shared/filterKinds';
import { refinedPage } from '@/store/shared/refinePages';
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
  /** A second tap leaves it on. */
  staysOn?: boolean;
  /** The choices that speak of the same. Of such a pill and them, what was chosen last counts. */
  isAbout?: ('filterByStreamingServices' | 'filterByPrices')[];
  /** How the New tab hears of it. */
  calendarEvent?: 'SELECT_ALL_SHOWS_AND_MOVIES' | 'SELECT_ALL_MOVIES' | 'SELECT_ALL_SHOWS';
  /** The path of its screen view. */
  path?: '/streamingservices' | '/movies' | '/shows';
  /** Later events of a For You visit tell how often such a pill was tapped, and which one was the last. */
  isCounted?: boolean;
};

export const PILLS: Record<PillName, Pill> = {
  'My Subscription': {
    flag: 'is_subscribed',
    isAbout: ['filterByStreamingServices', 'filterByPrices'],
    path: '/streamingservices',
  },
  Free: {
    flag: 'filterByFreeProviders',
    isAbout: ['filterByPrices'],
    path: '/streamingservices',
    isCounted: true,
  },
  All: { flag: 'filterByAll', staysOn: true, calendarEvent: 'SELECT_ALL_SHOWS_AND_MOVIES' },
  Movies: {
    flag: 'filterByMovies',
    staysOn: true,
    calendarEvent: 'SELECT_ALL_MOVIES',
    path: '/movies',
    isCounted: true,
  },
  Shows: {
    flag: 'filterByShows',
    staysOn: true,
    calendarEvent: 'SELECT_ALL_SHOWS',
    path: '/shows',
    isCounted: true,
  },
  'My Providers': {
    flag: 'filterByMyProviders',
    isAbout: ['filterByStreamingServices'],
    path: '/streamingservices',
  },
};

/** The kind of titles that the calendar shows; nothing before its first visit. */
export function calendarKind(pills: CalendarPills): 'movie' | 'show' | 'all' | '' {
  if (pills.moviesSelected) return 'movie';
  if (pills.showsSelected) return 'show';
  return pills.allSelected ? 'all' : '';
}

const CALENDAR_PILLS = { movie: 'Movies', show: 'Shows', all: 'All', '': undefined } as const;

/** The pill of the New tab that is on. */
export const calendarPill = (pills: CalendarPills): PillName | undefined =>
  CALENDAR_PILLS[calendarKind(pills)];

/** Whether the person has services of their own to speak of. */
export const hasOwnServices = (state: RootState): boolean =>
  !!getUserData(state).userId && getOnboardingData(state).ottProviders.selectedProviders.length > 0;

/**
 * The pill that a filter lights everywhere else. People who are signed in begin with what their plan has. Whoever filters
 * searches everything, unless they have tapped "My Subscription" as well; services and prices do not go with it.
 */
export function pillOf(state: RootState, filter: RefinePage['filter']): PillName | undefined {
  if (filter.filterByFreeProviders) return 'Free';
  if (filter.filterByMovies) return 'Movies';
  if (filter.filterByShows) return 'Shows';
  if (filter.filterByMyProviders && hasOwnServices(state)) return 'My Providers';
  if (filter.streamingServices?.length || filter.filteredByPrices?.length) return undefined;
  const isAtStart = !!getUserData(state).userId && narrowingPanes(filter, 'applied').length === 0;
  return (filter.is_subscribed ?? isAtStart) ? 'My Subscription' : undefined;
}

export const activePill = (state: RootState, pageName: string): PillName | undefined =>
  pillOf(state, refinedPage(getOnboardingData(state), pageName).filter);
