import type { RowFilters } from './premiumWidgets';
import type {
  DeletionReason,
  DeviceLogin,
  EpisodeRecord,
  PersonRecord,
  ProviderRecord,
  RankingRow,
  SportsRecord,
  SubscriptionPlan,
  TitleRecord,
  TrailerVideoRecord,
  UserSubscription,
  WhereToWatchEntry,
} from './records';
import type { RouteName, TabName } from './routeNames';

/** What a link or a push hands to the page it opens, whichever page that is. */
export type DeepLinkParams = {
  selectedItem?: string;
  event?: unknown;
  pageName?: string;
  seoUrl?: string;
  providerId?: string | null;
  partnerDetails?: ProviderRecord & { provider?: string };
};

/** What the page of a title is opened with. `source` names the page or list that opens it. */
export type TitleDetailParams = DeepLinkParams & {
  id?: string;
  seoKey?: string;
  contentType?: string;
  name?: string;
  source?: string;
  /** The whole offer, in spite of its name. */
  providerName?: WhereToWatchEntry | null;
  showMovieAndTrailerButton?: boolean;
  showOnlyMovieButton?: boolean;
  /** Somebody has pressed Play for the free video that stands on the page. */
  isPlayPressed?: boolean;
  item?: TitleRecord;
  /** The title as the tapped card drew it. */
  clickedData?: TitleRecord;
  watchlistMovieShow?: boolean;
  /** Where on its page the card stood, for events. */
  section?: string;
  /** The heading of the row or list that the card stood in. */
  sectionTitle?: string;
  sourceWidget?: string;
  timeSection?: string;
  keywordSearched?: string;
  /** What somebody has said to find the title, and whether they asked where to watch it. */
  VoiceKeywordSearch?: string;
  VoiceKeywordproviders?: boolean;
  calendar?: boolean;
  /** Other ways to say which title is meant, for openers outside the app's own pages. */
  params?: { seoUrl?: string };
  seoUrl1?: string;
  seoUrl2?: string;
  /** Goes before `contentType`. */
  format?: string;
};

/** The trailer page plays the trailers of one title, or a list that Home has put together. */
export type TrailerParams = {
  /** Names the page that opens it. */
  pageName?: string;
  movieId?: string | null;
  /** Where in the list to begin. */
  selectedIndex?: number;
  contentType?: string;
  movieOrShowName?: string;
  /** The title, when its card was tapped. */
  item?: TitleRecord;
  /** The title, when one of the videos on its own page was tapped. */
  movieOrShowData?: TitleRecord;
  contentTypeOfSelected?: string;

  // From Home: one trailer of each title, and the titles that they belong to.
  trailersList?: TrailerVideoRecord[];
  newData?: RankingRow[];
  allData?: TitleRecord[];
  /** Where in `allData` the title of the first trailer stands. */
  selectedIndex2?: number;
};

/** What the page of a person is opened with. A link brings `seoUrl` alone. */
export type PersonPageParams = DeepLinkParams & {
  id?: string;
  /** "cast" or "crew" */
  type?: string;
  contentType?: string;
  source?: string;
  /** The person's key with its last part apart, as some links write it. */
  seoUrl1?: string;
  seoUrl2?: string;
  sourceWidget?: string;
  keywordSearched?: string;
  /** The person as the tapped card drew them. */
  item?: PersonRecord;
};

/** A list that goes on in a grid of its own. Links bring none: they name the list themselves. */
export type SeeAllItem = {
  section_title?: string;
  section?: string;
  /** The rows that are there already. */
  data?: (RankingRow | TitleRecord)[];
  pin_it?: string | boolean;
  template_name?: string;
  end_point?: string;
  extraParams?: RowFilters;
  /** The rows are sports items themselves, and the fields below tell which. */
  isSports?: boolean;
  /** The key of the sport. */
  format?: string;
  tournamentId?: { _id?: string };
  strimzoId?: string;
};

/** The same for a list on the page of a partner service. */
type PartnerSeeAllItem = RowFilters & {
  title?: string;
  section?: string;
  data?: RankingRow[];
  module_name?: string;
  pin_it?: string | boolean;
  template_name?: string;
};

/** What the card or link that opens an article knows of it. */
export type ArticleParams = Omit<DeepLinkParams, 'selectedItem'> & {
  /** The key by which the server knows the article, or the address of its page on our web site. */
  seoUrl?: string;
  item?: {
    strimzo_id?: string;
    title?: string;
    headline?: string;
    name?: string;
    cover_image?: { url?: string };
    images?: { url?: string }[];
    published_on?: string;
    publisherName?: string;
    source?: { name?: string };
  };
  selectedItem?: unknown;
  contentType?: string;
  section?: string;
  titleOfWidget?: string;
  /** Where the card was tapped; empty when the card has told it itself. */
  event_location?: string;
  page_name_analytics?: string;
  /** The score on the card of a review, in case the review itself has none. */
  rating?: number | string;
  movieOrShowData?: TitleRecord;
};

/** A list of the news room. */
type NewsRoomParams = {
  source?: 'News' | 'Reviews' | 'Interviews' | 'Listicles';
  contentType?: string;
  pageName?: string;
  section?: string;
  /** The widget of Home behind the list. */
  titleOfWidget?: string;
};

/** The title or match that made somebody want a plan. It goes with them from page to page, until they can watch it. */
export type WantedTitle = {
  movieOrShowData?: TitleRecord;
  movieORShowSeoURL?: string;
  /** Return to the title at the end. */
  navigateBackToDetails?: boolean;
};

/** What the pages on the way to a plan hand on to each other. */
export type PurchaseParams = WantedTitle & {
  plansData?: SubscriptionPlan;
  /** Names the page before. */
  source?: string;
};

/** The account that the server makes for a guest who buys in the App Store. */
export type GuestAccount = { clientId?: string; name?: string; email?: string };

/** A page that asks for a one-time code. What is to happen when the code is right follows from what is given. */
export type CodeParams = {
  /** Where the code has gone: ten digits, a number with its "91", or an e-mail address. */
  emailOrPhone?: string;
  isMobile?: boolean;
  fullname?: string;
  email?: string;
  /** "PersonalDetails" on the way to a plan. */
  source?: string;

  // Somebody on the way to a plan, or a guest who wants alerts ("EnterNoPage")
  isSubscriptionFlow?: boolean;
  /** The number has an account already. */
  registered?: boolean;
  isMergeable?: boolean;
  plansData?: SubscriptionPlan | '';
  /** What the page of personal details was opened with. */
  paramsData?: PurchaseParams | '';
  /** A buyer has touched the box for alerts on WhatsApp. */
  hasChosenAlerts?: boolean;
  navigatedFrom?: 'EnterNoPage';
  enableWhatsapp?: boolean;

  // Signing out another device
  isManageDevices?: boolean;
  userData?: DeviceLogin;

  // Deleting the account
  fromDeleteAccount?: boolean;
  /** Why somebody leaves; `value` is what they wrote under "Others". */
  selectedItem?: DeletionReason & { value?: string };
};

/** A picker of preferences. What it asks for and does follows from the name by which it is opened. */
type PickerParams = {
  /** Where it was opened, for events: "settings" or the page before. */
  routeName?: string;
  sectionWidget?: string;
  /** The text of the menu entry. */
  titleName?: string;
};

/** For pages that are the same however one comes to them. */
type Nothing = Record<string, never>;

/** What each page is opened with. Whoever opens a page and the page itself are both checked by this. */
export interface PageParams {
  SplashScreen: Nothing;
  /** All tabs: the one to show, and what that is opened with. */
  MainStack: { [Tab in TabName]: { screen: Tab; params?: PageParams[Tab] } }[TabName];
  ServerError: Nothing;

  HomeScreen: { source?: string };

  // Titles
  MovieDetail: TitleDetailParams;
  ShowDetail: TitleDetailParams;
  ShortFilmDetail: TitleDetailParams;
  DocumentaryDetail: TitleDetailParams;
  WebSeriesDetail: TitleDetailParams;
  TVShowsDetail: TitleDetailParams;
  IntermediateScreen: TitleDetailParams;

  /** The photos of the title that is open, or with the type "Cast" those of the person. */
  Photos: { type?: string; castName?: string };
  AllEpisodes: { source?: string; onSelect?: (episode: EpisodeRecord) => void };

  // People
  CastDetail: PersonPageParams;
  CastMoiveTVSeeAll: Nothing;

  // Player and trailers
  Trailer: TrailerParams;

  // Plans and purchases
  /** A tab as well, and open to links, which bring more. */
  Premium: DeepLinkParams & { showModal?: boolean };
  ChannelPartnerDetails: DeepLinkParams & WantedTitle;
  ChannelPartnerSeeAll: WantedTitle & {
    item: PartnerSeeAllItem;
    partnerDetails?: ProviderRecord;
    showPlanPromo?: boolean;
    plan?: SubscriptionPlan;
    uniquePlans?: SubscriptionPlan[];
  };
  SubscriptionSeeAll: DeepLinkParams & { item?: SeeAllItem };
  SubscriptionPlanPage: DeepLinkParams &
    WantedTitle & {
      /** Only the plans that play the title. */
      filter?: boolean;
      source?: string;
      params?: { seoUrl?: string };
    };
  SubscriptionPlanDetail: WantedTitle & { item?: SubscriptionPlan; couponToApplyFromNotif?: string };
  ApplyCoupon: { plansData?: SubscriptionPlan };
  PurchaseRazorPay: PurchaseParams;
  InApp: PurchaseParams & { isDummy?: boolean; dummydata?: GuestAccount };
  InAppPurchase: PurchaseParams;
  MySubscription: DeepLinkParams & WantedTitle;
  SubscriptionManage: { plan?: UserSubscription };
  CancelSubscription: { plan?: UserSubscription };
  SubsWebView: { url?: string; title?: string };
  PlusStreamingService: Nothing;

  // For You, calendar, refine
  ForYou: Nothing;
  New: Nothing;
  /** `pageName` is the page whose list is narrowed; that of a service names the service. */
  Refine: {
    pageName?: string;
    selectedService?: { _id?: string; name?: string; isAboutShows?: boolean };
  };

  // Search
  Search: Nothing;
  SearchTab: Nothing;

  // Preferences
  PreOnBoardingScreen: Nothing;
  /** `userPreferences` is false for somebody who goes on without an account of ours. */
  AppWalkthroughScreen: { userPreferences?: boolean };
  /** `routeName` and `sectionWidget` tell events where the person comes from. */
  OnBoardingScreen: { routeName?: string; sectionWidget?: string };
  MyOnBoarding: { routeName?: string; sectionWidget?: string };
  RecommendationsLoadingScreen: {
    /** The preferences have come from the server, and were not chosen on this phone just now. */
    userPreferences?: boolean;
    /** "true" after a skip, "false" after a deck that was finished. */
    isSkipOnboarding?: 'true' | 'false';
  };
  MyLanguages: PickerParams & { pageName?: string };
  /** `pageName` is "HomeScreen" when Home has opened it. */
  LanguageSelectionScreen: PickerParams & { pageName?: string; userPreferences?: boolean };
  MyProviders: PickerParams;
  ProviderSelectionScreen: PickerParams;
  MyGenres: PickerParams;
  Genres: PickerParams;
  MyCasts: PickerParams;
  Cast: PickerParams;
  MyCrews: PickerParams;
  Crew: PickerParams;

  // Accounts. `source` names the page where the sign-in began.
  SignInOrRegister: DeepLinkParams & {
    headerTitle?: string;
    source?: string;
    /** Ten digits to begin with. */
    cellNumber?: string;
    fromActivateTV?: boolean;
  };
  SSOSignIn: { emailOrNumber?: string; source?: string };
  CreateAccount: CodeParams;
  DeleteAccountOtp: CodeParams;
  ForgotPassword: CodeParams;
  CreatePassword: { source?: string };
  ResetPassword: { source?: string; isMobile?: boolean };
  AccountRegistered: { source?: string };
  PersonalDetails: PurchaseParams;
  DeleteAccountConfirm: { selectedItem?: CodeParams['selectedItem'] };
  supportPages: { titleName?: string };
  /** Only "EnterNoPage" as `routeName` ends with alerts switched on. */
  EnterNoPage: { routeName?: CodeParams['navigatedFrom']; titleName?: string };
  ThankYouScreen: { enableWhatsapp?: boolean };
  WhatsappAlert: Nothing;
  DeleteAccount: Nothing;
  ManageDevices: Nothing;
  logoutUser: Nothing;
  TVLogin: Nothing;
  TVActivationPage: Nothing;
  TVActivationScreen: Nothing;

  // Profile and settings
  Settings: Nothing;
  UserProfile: Nothing;
  EditProfile: Nothing;
  PickCamera: Nothing;
  Notifications: Nothing;
  VideoSettings: Nothing;
  ConnectTV: Nothing;
  RecommendedSettings: Nothing;
  ChangePhoto: { photoUri?: string };

  // Sports. Links bring an `item` with nothing but its id.
  SportsDetail: DeepLinkParams & { strimzo_id?: string; item?: SportsRecord };
  MatchDetailScreen: DeepLinkParams & { strimzo_id?: string; item?: SportsRecord };

  // Browse lists
  MoodScreen: Nothing;
  Review: { reviewData?: TitleRecord };
  /** Where in the strips of moods and times to begin, counted from 0. */
  SelectedMoodScreen: { selectedIndex?: number };
  TimeToKill: { selectedIndex?: number; pageName?: string };
  /** The films of a streaming service or, with `isMovies` off, its series. `title` stands after their number. */
  Providers: { name?: string; title?: string; isMovies?: boolean; providerData?: ProviderRecord };
  AllStreamingServices: { section?: string; source?: 'homePage' | 'searchPage'; widgetName?: string };
  /** "provider" or "genre"; anything else means languages. */
  AllContentInfo: { typeofScreen?: string };
  SeeAll: DeepLinkParams & {
    section?: string;
    pageTitle?: string;
    widgetName?: string;
    is_language_specific?: boolean;
  };
  PostOnboardForYouSeeAll: { pageName?: string; section?: string; pageTitle?: string; widgetName?: string };
  /** `pageName` says which list it is; `strimzo_id` and `contentType` are those of the title that the list belongs to. */
  SimilarMovies: {
    pageName?: string;
    contentType?: string;
    strimzo_id?: string;
    section?: string;
    pageTitle?: string;
    id?: string;
    seoKey?: string;
    name?: string;
  };

  // Articles
  NewsDetails: ArticleParams;
  QuizDetails: ArticleParams;
  FeaturesDetails: ArticleParams;
  BrandstoryDetails: ArticleParams;
  VideoDetails: ArticleParams;
  InterviewDetails: ArticleParams;
  ListicleDetails: ArticleParams;
  ReviewDetails: ArticleParams;
  CriticReviewDetails: ArticleParams;
  NewsRoom: NewsRoomParams;
  TopNews: NewsRoomParams;
  MovieOrShowListicle: NewsRoomParams;
  CastOrCrewListicle: NewsRoomParams;
  Interviews: NewsRoomParams;
}

/** Does not compile while a page has no entry above, and says which. */
type Described<Name extends keyof PageParams> = Name;

export type ParamsOf<Name extends Described<RouteName>> = PageParams[Name];
