import { APP_ENVIRONMENT } from '@/constants/appEnvironment';
import { REFINE_DETAILS_SCREENS, SORT_BY } from '@/constants/sortAndRefine';
import { config } from '@/platform/config';
import type { RefineFilter, RefineOptions, RefinePage, RefineState } from '../types';

const exceptInProduction = <Option>(...options: Option[]) =>
  config.APP_ENVIRONMENT === APP_ENVIRONMENT.PRODUCTION ? [] : options;

/** The options in the panes of the Refine screen. */
const builtInOptions: RefineOptions = {
  refinefreeOrPaidData: [
    { id: 1, title: 'Free', value: 'free' },
    { id: 2, title: 'Subscription', value: 'subscription' },
    { id: 3, title: 'Buy', value: 'buy' },
    ...exceptInProduction(
      { id: 4, title: 'Rent', value: 'rent' },
      { id: 5, title: 'Ads', value: 'ads' },
      { id: 6, title: 'Sale', value: 'sale' },
    ),
  ],
  qualityList: [
    { id: 1, title: 'SD' },
    { id: 2, title: 'HD' },
    ...exceptInProduction({ id: 3, title: 'FHD' }),
    { id: 4, title: '4K' },
  ],
  certificationList: [
    { id: 1, audience: 'Unrestricted public', certification: 'U' },
    { id: 2, audience: 'Parental guidance', certification: 'U/A' },
    { id: 3, audience: 'Restricted to adults', certification: 'A' },
    ...exceptInProduction({ id: 4, audience: 'Restricted to group', certification: 'S' }),
  ],
  contetTypeList: [
    { id: 1, title: 'Movie', content_type: 'movie' },
    { id: 3, title: 'Show', content_type: 'show' },
  ],
  runTimeMinutesList: [
    { id: 1, title: '15 Mins', value: 15 },
    { id: 2, title: '30 Mins', value: 30 },
    { id: 3, title: '45 Mins', value: 45 },
    { id: 4, title: '60 Mins', value: 60 },
    { id: 5, title: '90 Mins', value: 90 },
    { id: 6, title: '120 Mins', value: 120 },
    { id: 7, title: '180 Mins', value: 180 },
    { id: 8, title: '180 Mins & Above', value: 500 },
  ],
};

const emptyFilter: RefineFilter = {
  streamingServices: [],
  filteredLanguages: [],
  filteredGenres: [],
  filteredReleaseYears: [],
  filteredStrimzoRatingFrom: 0,
  filteredStrimzoRatingTo: 10,
  filteredContentTypes: {},
  filteredQualitys: [],
  filteredCertifications: [],
  filteredRuntime: {},
  filterByMovies: false,
  filterByShows: false,
  filterByMyProviders: false,
  filterByFreeProviders: false,
  filteredByPrices: [],
};

export const unrefinedPage: RefinePage = {
  applyFilter: false,
  applySort: false,
  sortIndex: 0,
  sortType: SORT_BY.RELEVANCE,
  selectedType: REFINE_DETAILS_SCREENS.STREAMING_SERVICES,
  filter: emptyFilter,
  selectedStreamingServices: [],
  selectedLanguages: [],
  selectedReleaseYears: [],
  selectedGenres: [],
  selectedStrimzoRatingFrom: 0,
  selectedStrimzoRatingTo: 10,
  selectedPrices: [],
  selectedQualitys: [],
  selectedContentTypes: {},
  selectedCertifications: [],
  selectedRuntime: {},
};

export const initialRefineState: RefineState = {
  refine: {
    loading: true,
    streamingNow: { ...unrefinedPage, filter: { ...emptyFilter, is_subscribed: false } },
    forYou: { ...unrefinedPage, isPageNavigated: false },
    // Users can sort this list by "released" or "upcoming". At first, neither is selected.
    forYouMoviesAndShows: { ...unrefinedPage, sortType: null },
    similarMovies: unrefinedPage,
    profileLiked: unrefinedPage,
    ...builtInOptions,
  },
  newRefine: {
    streamingNow: {
      ...unrefinedPage,
      showsSelected: false,
      moviesSelected: false,
      allSelected: false,
      defaultValuesSelected: false,
      filterStatus: true,
    },
  },
};
