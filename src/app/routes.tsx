import type { ComponentType } from 'react';
import { CardStyleInterpolators, type StackNavigationOptions } from '@react-navigation/stack';
import type { ROUTE_NAMES } from '@/constants/routeNames';
import { platformName } from '@/platform/platformName';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';

/* eslint-disable @typescript-eslint/no-require-imports -- a page's module loads when the page is first opened */

type Route = {
  getComponent: () => ComponentType;
  /** Defaults: what the opener passes under the same name wins. */
  initialParams?: Record<string, unknown>;
  options?:
    StackNavigationOptions | ((page: { route: { params?: { title?: string } } }) => StackNavigationOptions);
};

const alwaysAnimated: StackNavigationOptions = { animation: 'default' };

/** The page below stays in sight. */
const overThePage: StackNavigationOptions = {
  presentation: 'transparentModal',
  animation: platformName() === 'ios' ? 'default' : 'none',
  cardStyle: { flex: 1, backgroundColor: 'transparent' },
};

/** Each picker is a page of the settings and a step of the first start. */
const languagePicker = () => require('@/scenes/preferences/LanguagePickerScreen').LanguagePickerScreen;
const servicePicker = () => require('@/scenes/preferences/ProviderPickerScreen').ProviderPickerScreen;
const genrePicker = () => require('@/scenes/preferences/GenrePickerScreen').GenrePickerScreen;
const castPicker = () => require('@/scenes/preferences/CastPickerScreen').CastPickerScreen;
const crewPicker = () => require('@/scenes/preferences/CrewPickerScreen').CrewPickerScreen;

const articlePage = () => require('@/scenes/articles/ArticleScreen').ArticleScreen;
const articleList = () => require('@/scenes/articles/ArticleListScreen').ArticleListScreen;

const EmptyPage = () => null;

/** One page for every way to pay. */
const purchase = () => require('@/scenes/plans/purchase/PurchaseScreen').PurchaseScreen;
/** A swipe must not take somebody away from a payment. */
const staysOpen: StackNavigationOptions = { gestureEnabled: false };

const swipeDeck = () => require('@/scenes/onboarding/deck/SwipeDeckScreen').SwipeDeckScreen;

/** One page for every kind of title. */
const titleDetail = () => require('@/scenes/detail/TitleDetailScreen').TitleDetailScreen;

export const ROUTES: Record<(typeof ROUTE_NAMES)[number], Route> = {
  SplashScreen: { getComponent: () => require('./start/SplashScreen').SplashScreen },
  MainStack: {
    getComponent: () => require('./tabs/TabNavigator').TabNavigator,
    options: { cardStyleInterpolator: CardStyleInterpolators.forRevealFromBottomAndroid },
  },
  SubscriptionPlanPage: {
    getComponent: () => require('@/scenes/plans/list/SubscriptionPlanPageScreen').SubscriptionPlanPageScreen,
  },
  SubscriptionPlanDetail: {
    getComponent: () =>
      require('@/scenes/plans/detail/SubscriptionPlanDetailScreen').SubscriptionPlanDetailScreen,
  },
  ApplyCoupon: { getComponent: () => require('@/scenes/plans/coupon/ApplyCouponScreen').ApplyCouponScreen },
  PersonalDetails: {
    getComponent: () => require('@/scenes/account/PersonalDetailsScreen').PersonalDetailsScreen,
  },
  CreateAccount: {
    getComponent: () => require('@/scenes/account/code/CreateAccountScreen').CreateAccountScreen,
  },
  DeleteAccountOtp: {
    getComponent: () => require('@/scenes/account/code/CreateAccountScreen').CreateAccountScreen,
  },
  PurchaseRazorPay: { getComponent: purchase, options: staysOpen },
  MySubscription: {
    getComponent: () => require('@/scenes/plans/membership/MySubscriptionScreen').MySubscriptionScreen,
  },
  Search: {
    getComponent: () => require('@/scenes/search/SearchScreen').SearchScreen,
    initialParams: { movieId: '0', contentType: 'show', name: '' },
  },
  SubsWebView: {
    getComponent: () => require('@/scenes/plans/WebPageView').WebPageView,
    options: ({ route }) => ({
      headerShown: true,
      headerStyle: { backgroundColor: color.background },
      headerTitleStyle: { fontSize: moderateScale(16), ...Typography.FONT_BOLD },
      title: route.params?.title,
    }),
  },
  InAppPurchase: { getComponent: purchase, options: staysOpen },
  InApp: { getComponent: purchase, options: staysOpen },
  ChannelPartnerDetails: {
    getComponent: () => require('@/scenes/premium/partner/PartnerScreen').PartnerScreen,
  },
  SportsDetail: {
    getComponent: () => require('@/scenes/sports/SportsDetailScreen').SportsDetailScreen,
    initialParams: { movieId: '0', contentType: 'sport', name: '' },
  },
  MatchDetailScreen: {
    getComponent: () => require('@/scenes/sports/match/MatchDetailPage').MatchDetailPage,
    initialParams: { movieId: '0', contentType: 'sport', name: '' },
  },
  MovieDetail: { getComponent: titleDetail, initialParams: { movieId: '0', contentType: 'movie', name: '' } },
  ShowDetail: { getComponent: titleDetail, initialParams: { movieId: '0', contentType: 'show', name: '' } },
  ShortFilmDetail: {
    getComponent: titleDetail,
    initialParams: { movieId: '0', contentType: 'short_film', name: '' },
  },
  DocumentaryDetail: {
    getComponent: titleDetail,
    initialParams: { movieId: '0', contentType: 'documentary', name: '' },
  },
  WebSeriesDetail: {
    getComponent: titleDetail,
    initialParams: { movieId: '0', contentType: 'web-series', name: '' },
  },
  TVShowsDetail: {
    getComponent: titleDetail,
    initialParams: { movieId: '0', contentType: 'tv-shows', name: '' },
  },
  Trailer: {
    getComponent: () => require('@/scenes/player/TrailerScreen').TrailerScreen,
    initialParams: { movieId: '0' },
  },
  Refine: { getComponent: () => require('@/scenes/refine/RefineScreen').RefineScreen },
  MoodScreen: { getComponent: () => require('@/scenes/browse/moods/MoodPickerScreen').MoodPickerScreen },
  SelectedMoodScreen: {
    getComponent: () => require('@/scenes/browse/moods/MoodTitlesScreen').MoodTitlesScreen,
  },
  TimeToKill: {
    getComponent: () => require('@/scenes/browse/time-to-kill/TimeToKillScreen').TimeToKillScreen,
  },
  SeeAll: { getComponent: () => require('@/scenes/browse/grid/SeeAllScreen').SeeAllScreen },
  Review: { getComponent: () => require('@/scenes/browse/reviews/CriticReviewsScreen').CriticReviewsScreen },
  CastDetail: {
    getComponent: () => require('@/scenes/detail/people/CastDetailScreen').CastDetailScreen,
    initialParams: { id: '0', type: 'cast' },
  },
  CastMoiveTVSeeAll: {
    getComponent: () => require('@/scenes/detail/people/CastTitlesSeeAllScreen').CastTitlesSeeAllScreen,
  },
  SignInOrRegister: {
    getComponent: () => require('@/scenes/account/SignInOrRegisterScreen').SignInOrRegisterScreen,
    initialParams: { navigateTo: 'MainStack' },
  },
  SSOSignIn: {
    getComponent: () => require('@/scenes/account/SsoSignInScreen').SsoSignInScreen,
    initialParams: { navigateTo: 'MainStack' },
  },
  CreatePassword: {
    getComponent: () => require('@/scenes/account/password/CreatePasswordScreen').CreatePasswordScreen,
  },
  AccountRegistered: {
    getComponent: () => require('@/scenes/account/AccountRegisteredScreen').AccountRegisteredScreen,
  },
  ForgotPassword: {
    getComponent: () => require('@/scenes/account/code/ForgotPasswordScreen').ForgotPasswordScreen,
  },
  ResetPassword: {
    getComponent: () => require('@/scenes/account/password/ResetPasswordScreen').ResetPasswordScreen,
  },
  ConnectTV: { getComponent: () => require('@/scenes/profile/settings/ConnectTvScreen').ConnectTvScreen },
  TVLogin: { getComponent: () => require('@/scenes/account/tv/TvLoginScreen').TvLoginScreen },
  Notifications: {
    getComponent: () =>
      require('@/scenes/profile/settings/NotificationSettingsScreen').NotificationSettingsScreen,
  },
  Photos: { getComponent: () => require('@/scenes/detail/photos/PhotosScreen').PhotosScreen },
  Settings: { getComponent: () => require('@/scenes/profile/me/SettingsScreen').SettingsScreen },
  EditProfile: { getComponent: () => require('@/scenes/profile/edit/EditProfileScreen').EditProfileScreen },
  DeleteAccount: {
    getComponent: () =>
      require('@/scenes/account/deletion/DeleteAccountReasonsScreen').DeleteAccountReasonsScreen,
  },
  DeleteAccountConfirm: {
    getComponent: () =>
      require('@/scenes/account/deletion/DeleteAccountConfirmScreen').DeleteAccountConfirmScreen,
  },
  ChangePhoto: { getComponent: () => require('@/scenes/profile/edit/ChangePhotoScreen').ChangePhotoScreen },
  PickCamera: {
    getComponent: () => require('@/scenes/profile/edit/CameraCaptureScreen').CameraCaptureScreen,
  },
  SimilarMovies: {
    getComponent: () => require('@/scenes/browse/grid/SimilarTitlesScreen').SimilarTitlesScreen,
  },
  AllEpisodes: {
    getComponent: () => require('@/scenes/detail/episodes/AllEpisodesScreen').AllEpisodesScreen,
  },
  VideoSettings: {
    getComponent: () =>
      require('@/scenes/profile/settings/VideoPlaybackSettingsScreen').VideoPlaybackSettingsScreen,
  },
  ServerError: {
    getComponent: () => require('@/components/page/error/ErrorFallbackScreen').ErrorFallbackScreen,
  },
  MyLanguages: { getComponent: languagePicker },
  LanguageSelectionScreen: { getComponent: languagePicker },
  MyProviders: { getComponent: servicePicker },
  MyOnBoarding: { getComponent: swipeDeck },
  MyGenres: { getComponent: genrePicker },
  MyCasts: { getComponent: castPicker },
  MyCrews: { getComponent: crewPicker },
  ReviewDetails: { getComponent: articlePage },
  CriticReviewDetails: { getComponent: articlePage },
  TopNews: { getComponent: articleList },
  NewsRoom: { getComponent: articleList },
  MovieOrShowListicle: { getComponent: articleList },
  CastOrCrewListicle: { getComponent: articleList },
  Interviews: { getComponent: articleList },
  RecommendedSettings: {
    getComponent: () =>
      require('@/scenes/account/support/RecommendationSettingsScreen').RecommendationSettingsScreen,
  },
  supportPages: {
    getComponent: () => require('@/scenes/account/support/SupportPageScreen').SupportPageScreen,
  },
  NewsDetails: { getComponent: articlePage },
  QuizDetails: { getComponent: articlePage },
  FeaturesDetails: { getComponent: articlePage },
  BrandstoryDetails: { getComponent: articlePage },
  VideoDetails: { getComponent: articlePage },
  InterviewDetails: { getComponent: articlePage },
  ListicleDetails: { getComponent: articlePage },
  AppWalkthroughScreen: {
    getComponent: () => require('@/scenes/onboarding/welcome/WalkthroughScreen').WalkthroughScreen,
  },
  PreOnBoardingScreen: {
    getComponent: () => require('@/scenes/onboarding/welcome/WelcomeCountdownScreen').WelcomeCountdownScreen,
  },
  OnBoardingScreen: { getComponent: swipeDeck },
  ProviderSelectionScreen: { getComponent: servicePicker },
  RecommendationsLoadingScreen: {
    getComponent: () =>
      require('@/scenes/onboarding/loading/RecommendationsProgressScreen').RecommendationsProgressScreen,
  },
  Genres: { getComponent: genrePicker },
  Cast: { getComponent: castPicker },
  Crew: { getComponent: crewPicker },
  PostOnboardForYouSeeAll: {
    getComponent: () => require('@/scenes/browse/grid/PostOnboardingForYouGrid').PostOnboardingForYouGrid,
  },
  PlusStreamingService: {
    getComponent: () => require('@/scenes/home/plans/PlusStreamingServiceScreen').PlusStreamingServiceScreen,
  },
  AllStreamingServices: {
    getComponent: () =>
      require('@/scenes/browse/services/AllStreamingServicesScreen').AllStreamingServicesScreen,
  },
  Providers: {
    getComponent: () => require('@/scenes/browse/services/ProviderTitlesScreen').ProviderTitlesScreen,
  },
  IntermediateScreen: {
    getComponent: () => require('@/scenes/detail/quickView/TitleQuickViewSheet').TitleQuickViewSheet,
    options: overThePage,
  },
  ManageDevices: {
    getComponent: () => require('@/scenes/account/devices/ManageDevicesScreen').ManageDevicesScreen,
  },
  Premium: {
    getComponent: () => require('@/scenes/premium/PremiumScreen').PremiumScreen,
    initialParams: { inputTextValue: 'clear' },
  },
  logoutUser: { getComponent: () => EmptyPage },
  UserProfile: {
    getComponent: () => require('@/scenes/profile/lists/UserProfileScreen').UserProfileScreen,
  },
  SubscriptionSeeAll: {
    getComponent: () => require('@/scenes/premium/see-all/SubscriptionSeeAllScreen').SubscriptionSeeAllScreen,
  },
  SubscriptionManage: {
    getComponent: () =>
      require('@/scenes/plans/membership/SubscriptionManageScreen').SubscriptionManageScreen,
  },
  CancelSubscription: {
    getComponent: () =>
      require('@/scenes/plans/membership/CancelSubscriptionScreen').CancelSubscriptionScreen,
  },
  TVActivationScreen: {
    getComponent: () => require('@/scenes/account/tv/TvActivationDoneScreen').TvActivationDoneScreen,
  },
  TVActivationPage: {
    getComponent: () => require('@/scenes/account/tv/TvActivationPromptScreen').TvActivationPromptScreen,
  },
  ChannelPartnerSeeAll: {
    getComponent: () => require('@/scenes/premium/see-all/PartnerSeeAllScreen').PartnerSeeAllScreen,
  },
  AllContentInfo: {
    getComponent: () => require('@/scenes/browse/services/AllContentInfoScreen').AllContentInfoScreen,
  },
  EnterNoPage: {
    getComponent: () => require('@/scenes/account/whatsapp/WhatsappNumberScreen').WhatsappNumberScreen,
    options: alwaysAnimated,
  },
  ThankYouScreen: {
    getComponent: () => require('@/scenes/account/whatsapp/WhatsappThankYouScreen').WhatsappThankYouScreen,
    options: alwaysAnimated,
  },
  WhatsappAlert: {
    getComponent: () => require('@/scenes/account/whatsapp/WhatsappAlertsScreen').WhatsappAlertsScreen,
    options: alwaysAnimated,
  },
};
