import type { ImageSourcePropType } from 'react-native';
import type { PremiumWidgetEntry } from '@/constants/premiumWidgets';
import type {
  HomeWidgetEntry,
  PageCounters,
  PersonDetailRecord,
  SubscriptionPlan,
  TitleRecord,
  CriticReviewRecord,
  UserInfoRecord,
  UserSubscription,
} from '@/constants/records';
import type { SubpagesTitle } from '@/store/reducers/openTitleSubpages';
import type { SearchState } from '@/store/reducers/searchResults';
import type {
  Choices,
  OnboardingRefineState,
  PaymentSuccessBanner,
  Picker,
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

/** What a list was asked for. It holds all that is shown above its titles, and so tells whether they still fit. */
export type ListRequest = {
  source: 'recommendations' | 'movies' | 'shows';
  /** The plain titles and those that a filter has let through lie beside each other. */
  isFiltered: boolean;
  params: Record<string, unknown>;
  /** What the person likes in general, which no bar shows. */
  taste: Record<string, unknown>;
  sort: Pick<RefinePage, 'sortIndex' | 'sortType'>;
  /** The person and the plan by which the server answered; no plan while it is not known. */
  userId?: string;
  plan?: string;
};
/** `refreshCount`: the how manieth pull brought these titles. */
export type AnsweredRequest = ListRequest & { refreshCount?: number };
/** The first page that was asked for last: it is on its way, or could not be had. */
export type FirstPageLoad = { request: ListRequest; hasFailed?: boolean };

/** A feed with two lists that page apart from each other: the plain one and the filtered one. */
export type RecommendationList<Data = TitleRecord[]> = Omit<PagedList<TitleRecord>, 'data'> & {
  data: Data;
  /** What `data` was asked for. Nothing while another first page is on its way. */
  asked?: AnsweredRequest;
  load?: FirstPageLoad;
  filteredData: TitleRecord[];
  askedForRefine?: AnsweredRequest;
  loadForRefine?: FirstPageLoad;
  refresh: boolean;
  nextPageForRefine?: number;
  lastPageForRefine?: number;
  currentPageForRefine?: number;
  /** 1 once the filtered list has a first page, 0 before that. */
  defaultFilterPageIndex: number;
  /** The feed still owes its hint about the first like or dislike. */
  userFirstLikeOrDislikeClick: boolean;
  totalCount?: number;
  totalCountForRefine?: number;
};

type CalendarTitles = { filteredData?: TitleRecord[] } & Partial<
  Record<'lastWeek' | 'thisWeek' | 'nextWeek' | 'next2Weeks', TitleRecord[]>
>;

type TitleGroup = { loading: boolean } & Named<'data' | 'actualData' | 'filteredData', TitleRecord[]>;
export type HomeSection = { loading?: boolean; data?: unknown[]; actualData?: unknown[] };
/** A news item, interview, list article or review, ready to be drawn. */
export type Article = Record<string, unknown>;
/** Addresses of pages outside the app: `FAQ`, `PRIVACY_POLICY`, `SHARE_PLAYSTORE` ... */
export type SupportPagesRecord = Record<string, string>;
type Named<Name extends string, Value> = Record<Name, Value>;

/** Whose the choices on this phone are. An account has a mark here that does not give its id away. */
export type ChoiceNotes = {
  /** The account that those in sight come from. A guest's, and the languages of the region, come from none. */
  holder: string;
  /** When its server was last asked for them, and whether it had any. */
  readAt: number;
  isStored: boolean;
  /** What people have confirmed here and their server may have missed, by their mark. A guest's is under "". */
  unsent: Record<string, Partial<Choices>>;
};

export type StoreState = OnboardingRefineState & {
  choiceNotes: ChoiceNotes;
  onboardUser: { isNonOnboarded: boolean; isAppStateRetrived: boolean };
  /** The server knows preferences of this person or device. */
  userOnboarded: boolean;
  isSkip: boolean;
  /** A link has opened the page on top. */
  isDeeplinking: boolean;
  setClearInput: boolean;
  /** Of these pages, only that of the New tab ever changes. */
  newRefine: RefineState['refine'];
  releaseYears: { data: ReleaseYearOption[]; selectedReleaseYear: ReleaseYearOption[] };
  sync: SyncFlags;

  recommendations: RecommendationList;
  recommendationsForStreamingNow: RecommendationList<CalendarTitles | never[]>;
  recommendationsForShowsAndMovies: RecommendationList;
  /** The place of the card that was tapped last, counted from 1. */
  selectedCardInForYou: number;
  showSelectedProvider: boolean;
  streamingServices: Picker<ProviderOption> & {
    onBoardingType?: string;
    /** The ids of the services by which For You was recommended last. */
    providerFromRecommendation?: string[];
  };

  userProfile: UserProfileState;
  watchlist: PagedList<TitleRecord> & { filteredData: TitleRecord[]; applyFilter: boolean };
  userInfo: UserInfoRecord;

  home: {
    widgets: { loading: boolean; data: HomeWidgetEntry[]; sections: Record<string, HomeSection> };
    castAndCrew: { loading: boolean; data: unknown[]; actualData: unknown[] };
    timeToKillMovies: { loading: boolean; data: TitleRecord[] };
  } & PageCounters &
    Named<'news' | 'quiz' | 'podcast' | 'listicles' | 'interviews' | 'reviews', PagedList<Article>>;
  newsDetails: { loading: boolean; data: Article; moviesAndShows: TitleRecord[] };
  commonReviewDetails: { loading: boolean; data: Article };
  criticsReview: PagedList<CriticReviewRecord>;
  newsRoomContents: PagedList<Article>;
  /** Absent until somebody has asked for the pages. */
  supportPages?: { loading: boolean; data: SupportPagesRecord };
  /** HTML for the support page. Absent until somebody brings it. */
  aboutUsContent?: { loading: boolean; data: { content?: string } };
  /** The person holds a plan. */
  showHideHomeScreenCTA: boolean;
  userReviews: { data: Article; reviews: UserReviewRecord[] };

  /** By page: titles that it shows and no other list holds. */
  pageTitles: Record<string, { data: readonly TitleRecord[] }>;
  /** The pages of a title read the global store's copies. */
  movieOrShowDetail: SubpagesTitle & Named<'similarMovies' | 'similarShows', TitleGroup>;
  actorDetail: { loading: boolean; data: PersonDetailRecord; movies: TitleGroup; popular_for: TitleGroup };
  similarTitleData: { seoKey: string; type: string; strimzoId: string };
  currentProviderId: string;
  clickedMovie: string;
  /** What the last press on a title says about the trailer button of its page. */
  showMovieButtonEnabled?: boolean;
  refreshMovieDetailFlag?: boolean;

  searchResults: SearchState;

  notifications: Named<'recommendations' | 'news' | 'newReleases', { daily: boolean; weekly: boolean }> & {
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
  /** The cheapest plan that costs anything, or an empty list. */
  lowestPriceArr: SubscriptionPlan | never[];
  mySubscriptionPlans: UserSubscription[];
  syncSubscriptionScreen: boolean;
  showHeaderTag: boolean;
  isUserSubscribed: boolean;
  showUpgradeAd: boolean;
  isCurrentPlanExpired: boolean;
  paymentMethod: string;
  isCouponApplied: boolean;
  /** By the code of the plan that the coupon makes cheaper. */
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
