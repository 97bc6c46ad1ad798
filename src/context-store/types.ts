import type { ImageSourcePropType } from 'react-native';
import type { PremiumWidgetEntry } from '@/constants/premiumWidgets';
import type {
  HomeWidgetEntry,
  Pagination,
  PersonDetailRecord,
  SubscriptionPlan,
  TitleRecord,
  CriticReviewRecord,
  UserInfoRecord,
  UserSubscription,
} from '@/constants/records';
import type { OpenedTitleState } from '@/store/reducers/openedTitle';
import type { SearchState } from '@/store/reducers/searchResults';
import type {
  UserChoices,
  OnboardingRefineState,
  PaymentSuccessBanner,
  PagedOptions,
  ProviderOption,
  RecommendationOption,
  RefinePage,
  RefineState,
  ReleaseYearOption,
  SyncFlags,
  UserProfileState,
  VideoPlaybackSettings,
} from '@/store/types';

type PagedList<Entry> = {
  loading: boolean;
  data: Entry[];
  nextPage: number;
  lastPage: number;
  currentPage?: number;
  loadMore: boolean;
};

/**
 * A request for a list of titles. It includes everything that the filter bar shows, so that the app can tell whether
 * the titles still match it.
 */
export type ListRequest = {
  source: 'recommendations' | 'movies' | 'shows';
  /** Filtered and unfiltered titles are stored separately. */
  isFiltered: boolean;
  params: Record<string, unknown>;
  /** The user's general taste, which the filter bar doesn't show. */
  taste: Record<string, unknown>;
  sort: Pick<RefinePage, 'sortIndex' | 'sortType'>;
  /**
   * `userId` and `plan` are only set if the response depends on them. `plan` is also undefined until the user's plan
   * has loaded.
   */
  userId?: string;
  plan?: string;
};
/** A request that has been sent. `refreshCount` is set if the user pulled to refresh. */
export type SentRequest = ListRequest & { refreshCount?: number };
/** The latest request for the first page of a list, while it's pending or after it has failed. */
export type FirstPageLoad = { request: ListRequest; hasFailed?: boolean };

export type RecommendationList<Data = TitleRecord[]> = Omit<PagedList<TitleRecord>, 'data'> & {
  data: Data;
  /** The request that loaded `data`. Cleared together with it. */
  answeredRequest?: SentRequest;
  firstPageLoad?: FirstPageLoad;
  filteredData: TitleRecord[];
  answeredRequestForRefine?: SentRequest;
  firstPageLoadForRefine?: FirstPageLoad;
  refresh: boolean;
  nextPageForRefine?: number;
  lastPageForRefine?: number;
  currentPageForRefine?: number;
  /** 1 once the filtered list has a first page, 0 before that. */
  defaultFilterPageIndex: number;
  /** Whether the next like or dislike in For You shows the one-time prompt. */
  userFirstLikeOrDislikeClick: boolean;
  totalCount?: number;
  totalCountForRefine?: number;
};

type CalendarTitles = { filteredData?: TitleRecord[] } & Partial<
  Record<'lastWeek' | 'thisWeek' | 'nextWeek' | 'next2Weeks', TitleRecord[]>
>;

type TitleGroup = { loading: boolean } & Record<'data' | 'actualData' | 'filteredData', TitleRecord[]>;
export type HomeSection = { loading?: boolean; data?: unknown[]; actualData?: unknown[] };
/** A news item, interview, listicle or review, ready to render. */
export type Article = Record<string, unknown>;
/** URLs of pages outside the app: `FAQ`, `PRIVACY_POLICY`, `SHARE_PLAYSTORE` ... */
export type SupportPagesRecord = Record<string, string>;
/** What the app needs to sync choices with the server. Accounts are identified by a hash of their ID. */
export type ChoiceSyncState = {
  /** The account whose choices are shown. Empty for a guest's choices and the region's default languages. */
  holder: string;
  /** When the choices were last loaded from the server, in milliseconds. 0 if they must be reloaded. */
  readAt: number;
  /** Whether the server had any choices when they were last loaded. */
  isStored: boolean;
  /** Choices confirmed on this phone that the server may have missed, keyed by account hash. Guests use "". */
  unsent: Record<string, Partial<UserChoices>>;
};

export type StoreState = OnboardingRefineState & {
  choiceNotes: ChoiceSyncState;
  onboardUser: {
    /** While this is set, content isn't limited to the preferred languages. */
    isNonOnboarded: boolean;
    /** Whether the app has finished restoring the saved state. */
    isAppStateRetrived: boolean;
  };
  /** Whether the server has preferences for the user, or they have just finished the swipe deck. */
  userOnboarded: boolean;
  /** Whether the user has skipped onboarding. The app only reads the copy on the device. */
  isSkip: boolean;
  /** Never set outside tests. */
  isDeeplinking: boolean;
  setClearInput: boolean;
  /** Only the calendar's entry ever changes. */
  newRefine: RefineState['refine'];
  releaseYears: { data: ReleaseYearOption[]; selectedReleaseYear: ReleaseYearOption[] };
  sync: SyncFlags;

  /** For You. */
  recommendations: RecommendationList;
  /** The streaming calendar. */
  recommendationsForStreamingNow: RecommendationList<CalendarTitles | never[]>;
  /** The films or series of one streaming service. */
  recommendationsForShowsAndMovies: RecommendationList;
  /** The position of the last tapped card, starting at 1. */
  selectedCardInForYou: number;
  showSelectedProvider: boolean;
  streamingServices: PagedOptions<ProviderOption> & {
    onBoardingType?: string;
    /** IDs of the services behind the latest For You recommendations. */
    providerFromRecommendation?: string[];
  };

  userProfile: UserProfileState;
  watchlist: PagedList<TitleRecord> & { filteredData: TitleRecord[]; applyFilter: boolean };
  userInfo: UserInfoRecord;

  home: {
    widgets: { loading: boolean; data: HomeWidgetEntry[]; sections: Record<string, HomeSection> };
    castAndCrew: { loading: boolean; data: unknown[]; actualData: unknown[] };
    timeToKillMovies: { loading: boolean; data: TitleRecord[] };
  } & Pagination &
    Record<'news' | 'quiz' | 'podcast' | 'listicles' | 'interviews' | 'reviews', PagedList<Article>>;
  newsDetails: { loading: boolean; data: Article; moviesAndShows: TitleRecord[] };
  commonReviewDetails: { loading: boolean; data: Article };
  criticsReview: PagedList<CriticReviewRecord>;
  newsRoomContents: PagedList<Article>;
  /** Undefined until first requested. */
  supportPages?: { loading: boolean; data: SupportPagesRecord };
  /** The "About us" text as HTML. Undefined until first requested. */
  aboutUsContent?: { loading: boolean; data: { content?: string } };
  /** Whether the user has an active plan. */
  showHideHomeScreenCTA: boolean;
  userReviews: { data: Article; reviews: UserReviewRecord[] };

  /** Titles that pages have loaded themselves, keyed by page. */
  pageTitles: Record<string, { data: readonly TitleRecord[] }>;
  /** The open title. Its subpages use the global store's copy instead. */
  movieOrShowDetail: OpenedTitleState & Record<'similarMovies' | 'similarShows', TitleGroup>;
  actorDetail: { loading: boolean; data: PersonDetailRecord; movies: TitleGroup; popular_for: TitleGroup };
  similarTitleData: { seoKey: string; type: string; strimzoId: string };
  currentProviderId: string;
  clickedMovie: string;
  /** Set when a title is opened, but nothing reads it. */
  showMovieButtonEnabled?: boolean;
  refreshMovieDetailFlag?: boolean;

  searchResults: SearchState;

  notifications: Record<'recommendations' | 'news' | 'newReleases', { daily: boolean; weekly: boolean }> & {
    all: boolean;
  };
  videoNotifications: VideoPlaybackSettings;
  recommendationsSettings: {
    loading: boolean;
    showRecommendations: boolean;
    data: { section_title: string; icon: ImageSourcePropType; data: RecommendationOption[] }[];
  };

  subscriptionSectionData: { loading: boolean; data: PremiumWidgetEntry[] };
  subscriptionListData: { loading: boolean; data: unknown[] };
  premiumUserPlans: { data: unknown };
  paymentSuccessBanner: PaymentSuccessBanner;
  planCancelSuccessBanner: { show: boolean; description: string };
  /** The cheapest paid plan, or an empty list. */
  lowestPriceArr: SubscriptionPlan | never[];
  mySubscriptionPlans: UserSubscription[];
  syncSubscriptionScreen: boolean;
  showHeaderTag: boolean;
  /** Whether the user has an active plan. Screens should call `useActivePlan` instead. */
  isUserSubscribed: boolean;
  showUpgradeAd: boolean;
  isCurrentPlanExpired: boolean;
  paymentMethod: string;
  isCouponApplied: boolean;
  /** Keyed by the code of the discounted plan. */
  appliedCouponDetails: Partial<Record<string, CouponDetails>>;
};

export type CouponDetails = {
  couponName?: string;
  priceDeducted?: number;
  priceAfterDiscount?: number;
  saveUpto?: number;
};

export type UserReviewRecord = {
  id: number;
  sectionTitle: string;
  description: string;
  icon: unknown;
  like: number;
  dislike: number;
};
