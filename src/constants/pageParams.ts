import type { RowFilters } from './premiumWidgets';
import type {
  DeletionReason,
  DeviceLogin,
  EpisodeRecord,
  PersonRecord,
  ProviderRecord,
  RankingEntry,
  SportsRecord,
  SubscriptionPlan,
  TitleRecord,
  TrailerVideoRecord,
  UserSubscription,
  WhereToWatchEntry,
} from './records';
import type { RouteName, TabName } from './routeNames';

/** Parameters that links and push notifications can pass to any page. */
export type DeepLinkParams = {
  selectedItem?: string;
  event?: unknown;
  pageName?: string;
  seoUrl?: string;
  providerId?: string | null;
  partnerDetails?: ProviderRecord & { provider?: string };
};

/** `source` names the page or list that opens the title. */
export type TitleDetailParams = DeepLinkParams & {
  id?: string;
  seoKey?: string;
  contentType?: string;
  name?: string;
  source?: string;
  /** The whole watch option, despite its name. */
  providerName?: WhereToWatchEntry | null;
  /** Pages still pass on these two and `watchlistMovieShow`, but nothing uses them. */
  showMovieAndTrailerButton?: boolean;
  showOnlyMovieButton?: boolean;
  /** The user has already tapped Play, so the page's free video starts even if autoplay is off. */
  isPlayPressed?: boolean;
  /** The title as shown on the tapped card. The quick view gets it as `clickedData`. */
  item?: TitleRecord;
  clickedData?: TitleRecord;
  watchlistMovieShow?: boolean;
  /** The section that the tapped card was in, for analytics. */
  section?: string;
  /** The heading of the card's row or list. */
  sectionTitle?: string;
  sourceWidget?: string;
  /** The title's week in the streaming calendar. */
  timeSection?: string;
  keywordSearched?: string;
  /** What the user said to find the title, and whether they asked where to watch it. */
  VoiceKeywordSearch?: string;
  VoiceKeywordproviders?: boolean;
  calendar?: boolean;
  /** Other ways to identify the title. The app's own pages don't pass them. */
  params?: { seoUrl?: string };
  seoUrl1?: string;
  seoUrl2?: string;
  /** Takes precedence over `contentType`. */
  format?: string;
};

/** The trailer page plays either the trailers of one title, or one trailer for each title in a list. */
export type TrailerParams = {
  /** The page or list that opens the trailers. */
  pageName?: string;
  movieId?: string | null;
  /** The index of the first trailer to play. */
  selectedIndex?: number;
  contentType?: string;
  movieOrShowName?: string;
  /** The title, if its card was tapped. */
  item?: TitleRecord;
  /** The title, if a video on its own page was tapped. */
  movieOrShowData?: TitleRecord;
  /** The type of the title whose page opens the trailers. */
  contentTypeOfSelected?: string;

  // For a list: one trailer of each title, and the titles they belong to.
  trailersList?: TrailerVideoRecord[];
  newData?: RankingEntry[];
  allData?: TitleRecord[];
  /** The index in `allData` of the first trailer's title. */
  selectedIndex2?: number;
};

/** In links, only `seoUrl` identifies the person. */
export type PersonPageParams = DeepLinkParams & {
  id?: string;
  /** "cast" or "crew" */
  type?: string;
  contentType?: string;
  source?: string;
  /** Another way to identify the person: their key in two parts. The app's own pages don't pass it. */
  seoUrl1?: string;
  seoUrl2?: string;
  sourceWidget?: string;
  keywordSearched?: string;
  /** The person as shown on the tapped card. */
  item?: PersonRecord;
};

/** A list to show in full, as a grid. Links use other parameters to identify it. */
export type SeeAllList = {
  section_title?: string;
  section?: string;
  /** The entries that have already loaded. */
  data?: (RankingEntry | TitleRecord)[];
  pin_it?: string | boolean;
  template_name?: string;
  end_point?: string;
  extraParams?: RowFilters;
  /** The entries are sports records, not `RankingEntry` wrappers. The fields below identify the list. */
  isSports?: boolean;
  /** The key of the sport. */
  format?: string;
  tournamentId?: { _id?: string };
  strimzoId?: string;
};

/** A list on a partner's page, to show in full. */
type PartnerSeeAllList = RowFilters & {
  title?: string;
  section?: string;
  data?: RankingEntry[];
  module_name?: string;
  pin_it?: string | boolean;
  template_name?: string;
};

/** What a card or link passes on about the article that it opens. */
export type ArticleParams = Omit<DeepLinkParams, 'selectedItem'> & {
  /** The article's key on the server, or the URL of its page on our website. */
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
  /** Where the card was tapped. Empty if the card has already reported the tap. */
  event_location?: string;
  page_name_analytics?: string;
  /** The score on the review's card, in case the review itself has none. */
  rating?: number | string;
  movieOrShowData?: TitleRecord;
};

type NewsRoomParams = {
  source?: 'News' | 'Reviews' | 'Interviews' | 'Listicles';
  contentType?: string;
  pageName?: string;
  section?: string;
  /** The title of the Home widget that opened the list. */
  titleOfWidget?: string;
};

/** The title or match that made the user want a plan. Pages pass it on until the user can watch it. */
export type TitleToWatchParams = {
  movieOrShowData?: TitleRecord;
  movieORShowSeoURL?: string;
  /** Whether to return to the title once the user can watch it. */
  navigateBackToDetails?: boolean;
};

/** What the pages of a purchase pass to each other. */
export type PurchaseParams = TitleToWatchParams & {
  plansData?: SubscriptionPlan;
  /** The previous page. */
  source?: string;
};

/** The account that the server creates for guests who buy in the App Store. */
export type GuestAccount = { clientId?: string; name?: string; email?: string };

/** Parameters for pages that ask for a one-time code. The parameters decide what happens once it is accepted. */
export type OneTimeCodeParams = {
  /** Where the code was sent: ten digits, a number starting with "91", or an email address. */
  emailOrPhone?: string;
  isMobile?: boolean;
  fullname?: string;
  email?: string;
  /** "PersonalDetails" while buying a plan. */
  source?: string;

  // Buying a plan, or turning on WhatsApp alerts as a guest ("EnterNoPage")
  isSubscriptionFlow?: boolean;
  /** Whether the number already has an account. */
  registered?: boolean;
  isMergeable?: boolean;
  plansData?: SubscriptionPlan | '';
  /** The parameters of the personal details page. */
  paramsData?: PurchaseParams | '';
  /** The buyer has used the checkbox for WhatsApp alerts. */
  hasToggledAlerts?: boolean;
  navigatedFrom?: 'EnterNoPage';
  enableWhatsapp?: boolean;

  // Signing out another device
  isManageDevices?: boolean;
  userData?: DeviceLogin;

  // Deleting the account
  fromDeleteAccount?: boolean;
  /** Why the user is leaving. `value` is what they wrote under "Others". */
  selectedItem?: DeletionReason & { value?: string };
};

/** A preference picker. The page name determines its options and behaviour. */
type PickerParams = {
  /** Where the picker was opened, for analytics: "settings" or the previous page. */
  routeName?: string;
  sectionWidget?: string;
  /** The label of the menu entry. */
  titleName?: string;
};

type NoParams = Record<string, never>;

/** The parameters of each page, type-checked both in the page and where it's opened. */
export interface PageParams {
  SplashScreen: NoParams;
  /** The tabs. `screen` is the one to show. */
  MainStack: { [Tab in TabName]: { screen: Tab; params?: PageParams[Tab] } }[TabName];
  ServerError: NoParams;

  HomeScreen: { source?: string };

  // Titles
  MovieDetail: TitleDetailParams;
  ShowDetail: TitleDetailParams;
  ShortFilmDetail: TitleDetailParams;
  DocumentaryDetail: TitleDetailParams;
  WebSeriesDetail: TitleDetailParams;
  TVShowsDetail: TitleDetailParams;
  IntermediateScreen: TitleDetailParams;

  /** The photos of the open title or, with the type "Cast", of the person. */
  Photos: { type?: string; castName?: string };
  AllEpisodes: { source?: string; onSelect?: (episode: EpisodeRecord) => void };

  // People
  CastDetail: PersonPageParams;
  CastMoiveTVSeeAll: NoParams;

  // Player and trailers
  Trailer: TrailerParams;

  // Plans and purchases
  /** Both a tab and a page. Links can open it, and may add more parameters. */
  Premium: DeepLinkParams & { showModal?: boolean };
  ChannelPartnerDetails: DeepLinkParams & TitleToWatchParams;
  ChannelPartnerSeeAll: TitleToWatchParams & {
    item: PartnerSeeAllList;
    partnerDetails?: ProviderRecord;
    showPlanPromo?: boolean;
    plan?: SubscriptionPlan;
    uniquePlans?: SubscriptionPlan[];
  };
  SubscriptionSeeAll: DeepLinkParams & { item?: SeeAllList };
  SubscriptionPlanPage: DeepLinkParams &
    TitleToWatchParams & {
      /** Show only the plans that include the title. */
      filter?: boolean;
      source?: string;
      params?: { seoUrl?: string };
    };
  SubscriptionPlanDetail: TitleToWatchParams & { item?: SubscriptionPlan; couponToApplyFromNotif?: string };
  ApplyCoupon: { plansData?: SubscriptionPlan };
  PurchaseRazorPay: PurchaseParams;
  InApp: PurchaseParams & { isDummy?: boolean; dummydata?: GuestAccount };
  InAppPurchase: PurchaseParams;
  MySubscription: DeepLinkParams & TitleToWatchParams;
  SubscriptionManage: { plan?: UserSubscription };
  CancelSubscription: { plan?: UserSubscription };
  SubsWebView: { url?: string; title?: string };
  PlusStreamingService: NoParams;

  // For You, calendar, refine
  ForYou: NoParams;
  New: NoParams;
  /** `pageName` is the page whose list is filtered. A service's page also passes the service. */
  Refine: {
    pageName?: string;
    selectedService?: { _id?: string; name?: string; listsShows?: boolean };
  };

  // Search
  Search: NoParams;
  SearchTab: NoParams;

  // Preferences
  PreOnBoardingScreen: NoParams;
  /** `userPreferences: false` hides the sign-in link. */
  AppWalkthroughScreen: { userPreferences?: boolean };
  /** `routeName` and `sectionWidget` say where the user came from, for analytics. */
  OnBoardingScreen: { routeName?: string; sectionWidget?: string };
  MyOnBoarding: { routeName?: string; sectionWidget?: string };
  RecommendationsLoadingScreen: {
    /** Whether the preferences come from the server. If not, the user has just chosen them on this phone. */
    userPreferences?: boolean;
    /** "true" after skipping the deck, or signing in with a password or code. "false" after finishing the deck. */
    isSkipOnboarding?: 'true' | 'false';
  };
  MyLanguages: PickerParams & { pageName?: string };
  /** `pageName` is "HomeScreen" if Home opened the page. */
  LanguageSelectionScreen: PickerParams & { pageName?: string; userPreferences?: boolean };
  MyProviders: PickerParams;
  ProviderSelectionScreen: PickerParams;
  MyGenres: PickerParams;
  Genres: PickerParams;
  MyCasts: PickerParams;
  Cast: PickerParams;
  MyCrews: PickerParams;
  Crew: PickerParams;

  // Accounts. `source` names the page where the sign-in started.
  SignInOrRegister: DeepLinkParams & {
    headerTitle?: string;
    source?: string;
    /** Ten digits to prefill the field with. */
    cellNumber?: string;
    fromActivateTV?: boolean;
  };
  SSOSignIn: { emailOrNumber?: string; source?: string };
  CreateAccount: OneTimeCodeParams;
  DeleteAccountOtp: OneTimeCodeParams;
  ForgotPassword: OneTimeCodeParams;
  CreatePassword: { source?: string };
  ResetPassword: { source?: string; isMobile?: boolean };
  AccountRegistered: { source?: string };
  PersonalDetails: PurchaseParams;
  DeleteAccountConfirm: { selectedItem?: OneTimeCodeParams['selectedItem'] };
  supportPages: { titleName?: string };
  /** WhatsApp alerts are only switched on after the sign-in if `routeName` is "EnterNoPage". */
  EnterNoPage: { routeName?: OneTimeCodeParams['navigatedFrom']; titleName?: string };
  ThankYouScreen: { enableWhatsapp?: boolean };
  WhatsappAlert: NoParams;
  DeleteAccount: NoParams;
  ManageDevices: NoParams;
  logoutUser: NoParams;
  TVLogin: NoParams;
  TVActivationPage: NoParams;
  TVActivationScreen: NoParams;

  // Profile and settings
  Settings: NoParams;
  UserProfile: NoParams;
  EditProfile: NoParams;
  PickCamera: NoParams;
  Notifications: NoParams;
  VideoSettings: NoParams;
  ConnectTV: NoParams;
  RecommendedSettings: NoParams;
  ChangePhoto: { photoUri?: string };

  // Sports. If a link opens the page, `item` only has an ID.
  SportsDetail: DeepLinkParams & { strimzo_id?: string; item?: SportsRecord };
  MatchDetailScreen: DeepLinkParams & { strimzo_id?: string; item?: SportsRecord };

  // Browse lists
  MoodScreen: NoParams;
  Review: { reviewData?: TitleRecord };
  /** The index of the mood or time to start with. */
  SelectedMoodScreen: { selectedIndex?: number };
  TimeToKill: { selectedIndex?: number; pageName?: string };
  /** A service's films or, if `isMovies` is false, its series. The heading is their number, followed by `title`. */
  Providers: { name?: string; title?: string; isMovies?: boolean; providerData?: ProviderRecord };
  AllStreamingServices: { section?: string; source?: 'homePage' | 'searchPage'; widgetName?: string };
  /** "provider" or "genre". Anything else means languages. */
  AllContentInfo: { typeofScreen?: string };
  SeeAll: DeepLinkParams & {
    section?: string;
    pageTitle?: string;
    widgetName?: string;
    is_language_specific?: boolean;
  };
  PostOnboardForYouSeeAll: { pageName?: string; section?: string; pageTitle?: string; widgetName?: string };
  /** `pageName` identifies the list. `strimzo_id` and `contentType` are those of the title that the list belongs to. */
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

/** If a page has no entry above, the compiler reports its name here. */
type AssertHasParams<Name extends keyof PageParams> = Name;

export type ParamsOf<Name extends AssertHasParams<RouteName>> = PageParams[Name];
