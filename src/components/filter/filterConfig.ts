import { SCREENS } from '@/constants/screens';
import { REFINE_DETAILS_SCREENS as TYPES } from '@/constants/sortAndRefine';
import type { RefineType } from '@/store/types';
import type { PillName } from './quickPills';

type FilterConfig = {
  pills: PillName[];
  /** The control after the pills. Pages without one have no filter bar. */
  endControl?: 'sort' | 'releaseStates' | 'clear';
  refineTypes: RefineType[];
  analyticsName: string;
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

const FILTER_CONFIGS: Record<string, FilterConfig | undefined> = {
  [SCREENS.FOR_YOU]: {
    pills: ['My Subscription', 'Free', 'Movies', 'Shows', 'My Providers'],
    endControl: 'sort',
    refineTypes: ALL_TYPES,
    analyticsName: 'recommendationsforyou',
  },
  [SCREENS.FOR_YOU_SHOWS_AND_MOVIES]: {
    pills: ['Movies', 'Shows'],
    endControl: 'releaseStates',
    refineTypes: [TYPES.STREAMING_SERVICES, TYPES.LANGUAGES, TYPES.GENRE],
    analyticsName: SCREENS.FOR_YOU_SHOWS_AND_MOVIES,
  },
  [SCREENS.NEW]: {
    pills: ['All', 'Movies', 'Shows'],
    endControl: 'clear',
    refineTypes: [TYPES.STREAMING_SERVICES, TYPES.LANGUAGES],
    analyticsName: '/streaming_calendar',
  },
  [SCREENS.PROFILE_LIKED_MOVIES]: {
    pills: [],
    refineTypes: [],
    analyticsName: SCREENS.PROFILE_LIKED_MOVIES,
  },
};

/** Used for similar titles and all pages that aren't listed above. None of them has filters. */
const DEFAULT_CONFIG: FilterConfig = {
  pills: [],
  refineTypes: [],
  analyticsName: SCREENS.SIMILAR_TITLES,
};

export const getFilterConfig = (pageName = ''): FilterConfig => FILTER_CONFIGS[pageName] ?? DEFAULT_CONFIG;
