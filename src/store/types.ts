import type { FOR_YOU_API } from '@/constants/recommendationApis';
import type { Pagination, TitleRecord } from '@/constants/records';
import type { REFINE_DETAILS_SCREENS } from '@/constants/sortAndRefine';
import type { VIDEO_AUTOPLAY } from '@/constants/videoAutoplay';

export type LanguageOption = { _id?: string; strimzo_id?: string; language?: string; icon?: string | null };
export type ProviderOption = {
  _id?: string;
  strimzo_id?: string;
  provider?: string;
  logo_url?: string | null;
};
export type GenreOption = { _id?: string; name?: string; icon_url?: string | null };
export type CastOption = { _id?: string; name?: string; image_url?: string | null };
export type CrewOption = { _id?: string; crew?: string; crew_url?: string | null };

/** The paging fields of a list. The field with the entries has a different name for each list. */
export type PageResponse = Pagination & { totalDocuments?: number };
/** One page of a list as screens dispatch it: the entries, and the response they came in. */
export type ListPage<Entry> = { data?: Entry[] | null; response?: PageResponse | null };

export type PagedOptions<Option> = {
  loading: boolean;
  loadMore: boolean;
  data: Option[];
  totalCount?: number;
  nextPage: number;
};

export type SwipeDeck = {
  data: TitleRecord[];
  /** The loaded titles that the user hasn't rated yet. */
  shallowData: TitleRecord[];
  likedMoviesOrShows: TitleRecord[];
  dislikedMoviesOrShows: TitleRecord[];
  loading: boolean;
  loadMore: boolean;
  nextPage: number;
  lastPage: number;
};

type PriceOption = { id: number; title: string; value: string };
type QualityOption = { id: number; title: string };
type CertificationOption = { id: number; audience: string; certification: string };
type ContentTypeOption = { id: number; title: string; content_type: string };
type RuntimeOption = { id: number; title: string; value: number };
export type ReleaseYearOption = { id: number; title: string | number };
/** One option, or an empty object for none. For content types, "Clear" and "Select All" set an array instead. */
export type SingleChoice<Option> = Option | Record<string, never> | Option[];

export type RefineType = (typeof REFINE_DETAILS_SCREENS)[keyof typeof REFINE_DETAILS_SCREENS] | (string & {});

/** The filter applied to a page. Fields that the action didn't set are undefined. */
export type RefineFilter = {
  streamingServices?: ProviderOption[];
  filteredLanguages?: LanguageOption[];
  filteredGenres?: GenreOption[];
  filteredReleaseYears?: ReleaseYearOption[];
  filteredStrimzoRatingFrom?: number;
  filteredStrimzoRatingTo?: number;
  filteredContentTypes?: SingleChoice<ContentTypeOption>;
  filteredQualitys?: QualityOption[];
  filteredCertifications?: CertificationOption[];
  filteredRuntime?: SingleChoice<RuntimeOption>;
  filterByMovies?: boolean;
  filterByShows?: boolean;
  filterByMyProviders?: boolean;
  filterByFreeProviders?: boolean;
  filteredByPrices?: PriceOption[];
  is_subscribed?: boolean;
};

/** The options selected on the Refine screen. They only filter the list once the user taps "Filter". */
export type PendingChoices = {
  selectedStreamingServices?: ProviderOption[];
  selectedLanguages?: LanguageOption[];
  selectedReleaseYears?: ReleaseYearOption[];
  selectedGenres?: GenreOption[];
  selectedStrimzoRatingFrom?: number;
  selectedStrimzoRatingTo?: number;
  selectedPrices?: PriceOption[];
  selectedQualitys?: QualityOption[];
  selectedContentTypes?: SingleChoice<ContentTypeOption>;
  selectedCertifications?: CertificationOption[];
  selectedRuntime?: SingleChoice<RuntimeOption>;
};

export type RefinePage = PendingChoices & {
  applyFilter: boolean;
  applySort: boolean;
  sortIndex: number;
  sortType: string | null | undefined;
  selectedType: RefineType;
  filter: RefineFilter;
  isPageNavigated?: boolean;
};

/** The quick filters of the calendar. */
export type CalendarPills = {
  showsSelected: boolean;
  moviesSelected: boolean;
  allSelected: boolean;
  /** Set when the user clears the filter. No page reads it. */
  defaultValuesSelected: boolean;
  /** Whether the calendar still has to load with this filter. */
  filterStatus: boolean;
};

export type RefineOptions = {
  refinefreeOrPaidData: PriceOption[];
  qualityList: QualityOption[];
  certificationList: CertificationOption[];
  contetTypeList: ContentTypeOption[];
  runTimeMinutesList: RuntimeOption[];
};

type RefinePages = RefineOptions & {
  loading: boolean;
  streamingNow: RefinePage;
  forYou: RefinePage;
  forYouMoviesAndShows: RefinePage;
  similarMovies: RefinePage;
  profileLiked: RefinePage;
};

/** The user's preferences, and the options to choose from. Both stores hold a copy. */
export type PreferencesState = {
  languages: {
    loading: boolean;
    data: LanguageOption[];
    selectedLanguages: LanguageOption[];
    onBoardingType?: string;
    languagesFromRecommendation?: string[];
  };
  ottProviders: PagedOptions<ProviderOption> & { selectedProviders: ProviderOption[] };
  onboardGenres: PagedOptions<GenreOption> & {
    selectedGenres: GenreOption[];
    lastPage: number;
    currentPage: number;
    onBoardingType?: string;
    genresFromRecommendation?: string[];
  };
  onboardCasts: PagedOptions<CastOption> & { selectedCasts: CastOption[]; isUpdatedCast: boolean };
  onboardCrews: PagedOptions<CrewOption> & { selectedCrews: CrewOption[]; isUpdatedCrew: boolean };
  onboardingMovies: SwipeDeck;
};

export type RefineState = {
  refine: RefinePages;
  newRefine: { streamingNow: RefinePage & CalendarPills };
};

export type OnboardingRefineState = PreferencesState & RefineState;

export type UserChoices = {
  selectedLanguages: LanguageOption[];
  selectedProviders: ProviderOption[];
  selectedGenres: GenreOption[];
  selectedCasts: CastOption[];
  selectedCrews: CrewOption[];
  likedMoviesOrShows: TitleRecord[];
  dislikedMoviesOrShows: TitleRecord[];
};

/** The choices on the Refine screen and the quick filters, as applied to a list and sent to the server. */
export type RefineFilterPayload = {
  pageName?: string;
  filterByStreamingServices?: ProviderOption[];
  filterByLanguages?: LanguageOption[];
  filterByGenres?: GenreOption[];
  filterByPrices?: PriceOption[];
  filterByReleaseYears?: ReleaseYearOption[];
  filteredByQualitys?: QualityOption[];
  filteredByCertifications?: CertificationOption[];
  filteredByContentTypes?: SingleChoice<ContentTypeOption>;
  filteredByRuntime?: SingleChoice<RuntimeOption>;
  filterStrimzoRatingFrom?: number;
  filterStrimzoRatingTo?: number;
  filterByMovies?: boolean;
  filterByShows?: boolean;
  filterByAll?: boolean;
  filterByMyProviders?: boolean;
  filterByFreeProviders?: boolean;
  is_subscribed?: boolean;
  sortType?: string | null;
  likedMoviesOrShows?: TitleRecord[];
  dislikedMoviesOrShows?: TitleRecord[];
  defaultSelectedProviders?: ProviderOption[];
  defaultSelectedLanguages?: LanguageOption[];
  defaultSelectedGenres?: GenreOption[];
  defaultSelectedCast?: CastOption[];
  defaultSelectedCrew?: CrewOption[];
  isOnboarding?: boolean;
  isRefine?: boolean;
};

export type SyncFlags = {
  homeSyncRequired: boolean;
  foryouSyncRequired: boolean;
  searchSyncRequired: boolean;
};

export type UserProfileState = Pagination & {
  loginType: string;
  contactNumber?: string;
  isLogin: boolean;
  first_name: string;
  last_name: string;
  name?: string;
  emailId?: string;
  profile_image_url?: string;
  userId?: string;
  /**
   * An unsorted copy of `likedMoviesOrShows`, which sorting by relevance restores. A like or unlike overwrites it with
   * the list in its current order.
   */
  actualData: TitleRecord[];
  likedMoviesOrShows: TitleRecord[];
  /** A snapshot of the liked titles, taken whenever a title leaves the watchlist. No page reads it. */
  data?: TitleRecord[];
  hiddenMoviesOrShows: TitleRecord[];
  reviewedMoviesOrShows: TitleRecord[];
  filteredData: TitleRecord[];
  applyFilter?: boolean;
  loading: boolean;
  hidenLoading: boolean;
  loadMore: boolean;
};

export type LoginRecord = {
  loginType: string;
  name?: string;
  email?: string;
  profile_url?: string;
  userId?: string;
  contactNumber?: string;
};

export type AutoplayOption = {
  title: string;
  selected: boolean;
  type: (typeof VIDEO_AUTOPLAY)[keyof typeof VIDEO_AUTOPLAY];
};
export type VideoPlaybackSettings = { data: { section_title: string; data: AutoplayOption[] }[] };

export type RecommendationOption = {
  title: string;
  description: string;
  selected: boolean;
  type: (typeof FOR_YOU_API)[keyof typeof FOR_YOU_API];
};

export type PaymentSuccessBanner = {
  show: boolean;
  planName?: string;
  details?: string;
  isUpgradable?: boolean;
};
