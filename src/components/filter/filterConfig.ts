import { SCREENS } from '@/constants/screens';
import { REFINE_DETAILS_SCREENS as TYPES } from '@/constants/sortAndRefine';
import type { RefineType } from '@/store/types';
import type { PillName } from './quickPills';

type FilterConfig = {
  /** The quick filters of its bar, from left to right. */
  pills: PillName[];
  /** The control at the end of the bar. Without it, the page has no bar. */
  endControl?: 'sort' | 'releaseStates' | 'clear';
  /** The kinds of filters that the Refine screen offers. */
  types: RefineType[];
  /** The page's name in analytics. */
  eventName: string;
};

const ALL_TYPES = [
  TYPES.STREAMING_SERVICES,
  TYPES.LANGUAGES,
  TYPES.GENRE,
  TYPES.FREE_OR_PAID,
  TYPES.QUALITY,
  TYPES.RUNTIME_MINUTES,
  TYPES.CONTENT_RATINGS,
];

/** Keyed by page name. */
const FILTER_CONFIGS: Record<string, FilterConfig | undefined> = {
  [SCREENS.FOR_YOU]: {
    pills: ['My Subscription', 'Free', 'Movies', 'Shows', 'My Providers'],
    endControl: 'sort',
    types: ALL_TYPES,
    eventName: 'recommendationsforyou',
  },
  [SCREENS.FOR_YOU_SHOWS_AND_MOVIES]: {
    pills: ['Movies', 'Shows'],
    endControl: 'releaseStates',
    types: [TYPES.STREAMING_SERVICES, TYPES.LANGUAGES, TYPES.GENRE],
    eventName: SCREENS.FOR_YOU_SHOWS_AND_MOVIES,
  },
  [SCREENS.NEW]: {
    pills: ['All', 'Movies', 'Shows'],
    endControl: 'clear',
    types: [TYPES.STREAMING_SERVICES, TYPES.LANGUAGES],
    eventName: '/streaming_calendar',
  },
  [SCREENS.PROFILE_LIKED_MOVIES]: {
    pills: [],
    types: [],
    eventName: SCREENS.PROFILE_LIKED_MOVIES,
  },
};

/** Also used for all other pages, which have no filters either. */
const SIMILAR_TITLES: FilterConfig = {
  pills: [],
  types: [],
  eventName: SCREENS.SIMILAR_TITLES,
};

export const getFilterConfig = (pageName = ''): FilterConfig => FILTER_CONFIGS[pageName] ?? SIMILAR_TITLES;
