import type { ComponentType } from 'react';
import { CardStyleInterpolators, type StackNavigationOptions } from '@react-navigation/stack';
import { ErrorFallbackScreen } from '@/components/page/error/ErrorFallbackScreen';
import type { ParamsOf } from '@/constants/pageParams';
import type { PageRouteName, RouteName } from '@/constants/routeNames';
import { platformName } from '@/platform/platformName';
import { PremiumScreen } from '@/scenes/premium/PremiumScreen';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';
import { getRouteContentType } from './links/linkTargets';
import { lazyScreen } from './screenLoader';
import { SplashScreen } from './start/SplashScreen';
import { TabNavigator } from './tabs/TabNavigator';

type Route<Name extends PageRouteName> = {
  getComponent: () => ComponentType;
  initialParams?: Partial<ParamsOf<Name>>;
  options?:
    StackNavigationOptions | ((page: { route: { params?: { title?: string } } }) => StackNavigationOptions);
};

/** Other pages are only animated on iPhones. */
const alwaysAnimated: StackNavigationOptions = { animation: 'default' };

/** The page underneath stays visible. */
const transparentModal: StackNavigationOptions = {
  presentation: 'transparentModal',
  animation: platformName() === 'ios' ? 'default' : 'none',
  cardStyle: { flex: 1, backgroundColor: 'transparent' },
};

/** For a route that nothing in the app opens. */
const EmptyPage = () => null;

/** A swipe must not close a payment page. */
const withoutSwipeBack: StackNavigationOptions = { gestureEnabled: false };

const createTitleRoute = (name: RouteName) => ({
  getComponent: lazyScreen('TitleDetailScreen'),
  initialParams: { contentType: getRouteContentType(name), name: '' },
});

export const ROUTES: { [Name in PageRouteName]: Route<Name> } = {
  SplashScreen: { getComponent: () => SplashScreen },
  MainStack: {
    getComponent: () => TabNavigator,
    options: { cardStyleInterpolator: CardStyleInterpolators.forRevealFromBottomAndroid },
  },
  SubscriptionPlanPage: { getComponent: lazyScreen('SubscriptionPlanPageScreen') },
  SubscriptionPlanDetail: { getComponent: lazyScreen('SubscriptionPlanDetailScreen') },
  ApplyCoupon: { getComponent: lazyScreen('ApplyCouponScreen') },
  PersonalDetails: { getComponent: lazyScreen('PersonalDetailsScreen') },
  // These two pages share a screen, because both ask for a one-time code.
  CreateAccount: { getComponent: lazyScreen('CreateAccountScreen') },
  DeleteAccountOtp: { getComponent: lazyScreen('CreateAccountScreen') },
  PurchaseRazorPay: { getComponent: lazyScreen('PurchaseScreen'), options: withoutSwipeBack },
  MySubscription: { getComponent: lazyScreen('MySubscriptionScreen') },
  Search: { getComponent: lazyScreen('SearchScreen') },
  SubsWebView: {
    getComponent: lazyScreen('WebPageView'),
    options: ({ route }) => ({
      headerShown: true,
      headerStyle: { backgroundColor: color.background },
      headerTitleStyle: { fontSize: moderateScale(16), ...Typography.FONT_BOLD },
      title: route.params?.title,
    }),
  },
  InAppPurchase: { getComponent: lazyScreen('PurchaseScreen'), options: withoutSwipeBack },
  InApp: { getComponent: lazyScreen('PurchaseScreen'), options: withoutSwipeBack },
  ChannelPartnerDetails: { getComponent: lazyScreen('PartnerScreen') },
  SportsDetail: { getComponent: lazyScreen('SportsDetailScreen') },
  MatchDetailScreen: { getComponent: lazyScreen('MatchDetailPage') },
  MovieDetail: createTitleRoute('MovieDetail'),
  ShowDetail: createTitleRoute('ShowDetail'),
  ShortFilmDetail: createTitleRoute('ShortFilmDetail'),
  DocumentaryDetail: createTitleRoute('DocumentaryDetail'),
  WebSeriesDetail: createTitleRoute('WebSeriesDetail'),
  TVShowsDetail: createTitleRoute('TVShowsDetail'),
  Trailer: { getComponent: lazyScreen('TrailerScreen'), initialParams: { movieId: '0' } },
  Refine: { getComponent: lazyScreen('RefineScreen') },
  MoodScreen: { getComponent: lazyScreen('MoodPickerScreen') },
  SelectedMoodScreen: { getComponent: lazyScreen('MoodTitlesScreen') },
  TimeToKill: { getComponent: lazyScreen('TimeToKillScreen') },
  SeeAll: { getComponent: lazyScreen('SeeAllScreen') },
  Review: { getComponent: lazyScreen('CriticReviewsScreen') },
  CastDetail: {
    getComponent: lazyScreen('CastDetailScreen'),
    initialParams: { id: '0', type: 'cast' },
  },
  CastMoiveTVSeeAll: { getComponent: lazyScreen('CastTitlesSeeAllScreen') },
  SignInOrRegister: { getComponent: lazyScreen('SignInOrRegisterScreen') },
  SSOSignIn: { getComponent: lazyScreen('SsoSignInScreen') },
  CreatePassword: { getComponent: lazyScreen('CreatePasswordScreen') },
  AccountRegistered: { getComponent: lazyScreen('AccountRegisteredScreen') },
  ForgotPassword: { getComponent: lazyScreen('ForgotPasswordScreen') },
  ResetPassword: { getComponent: lazyScreen('ResetPasswordScreen') },
  ConnectTV: { getComponent: lazyScreen('ConnectTvScreen') },
  TVLogin: { getComponent: lazyScreen('TvLoginScreen') },
  Notifications: { getComponent: lazyScreen('NotificationSettingsScreen') },
  Photos: { getComponent: lazyScreen('PhotosScreen') },
  Settings: { getComponent: lazyScreen('SettingsScreen') },
  EditProfile: { getComponent: lazyScreen('EditProfileScreen') },
  DeleteAccount: { getComponent: lazyScreen('DeleteAccountReasonsScreen') },
  DeleteAccountConfirm: { getComponent: lazyScreen('DeleteAccountConfirmScreen') },
  ChangePhoto: { getComponent: lazyScreen('ChangePhotoScreen') },
  PickCamera: { getComponent: lazyScreen('CameraCaptureScreen') },
  SimilarMovies: { getComponent: lazyScreen('SimilarTitlesScreen') },
  AllEpisodes: { getComponent: lazyScreen('AllEpisodesScreen') },
  VideoSettings: { getComponent: lazyScreen('VideoPlaybackSettingsScreen') },
  ServerError: { getComponent: () => ErrorFallbackScreen },
  MyLanguages: { getComponent: lazyScreen('LanguagePickerScreen') },
  LanguageSelectionScreen: { getComponent: lazyScreen('LanguagePickerScreen') },
  MyProviders: { getComponent: lazyScreen('ProviderPickerScreen') },
  MyOnBoarding: { getComponent: lazyScreen('SwipeDeckScreen') },
  MyGenres: { getComponent: lazyScreen('GenrePickerScreen') },
  MyCasts: { getComponent: lazyScreen('CastPickerScreen') },
  MyCrews: { getComponent: lazyScreen('CrewPickerScreen') },
  ReviewDetails: { getComponent: lazyScreen('ArticleScreen') },
  CriticReviewDetails: { getComponent: lazyScreen('ArticleScreen') },
  TopNews: { getComponent: lazyScreen('ArticleListScreen') },
  NewsRoom: { getComponent: lazyScreen('ArticleListScreen') },
  MovieOrShowListicle: { getComponent: lazyScreen('ArticleListScreen') },
  CastOrCrewListicle: { getComponent: lazyScreen('ArticleListScreen') },
  Interviews: { getComponent: lazyScreen('ArticleListScreen') },
  RecommendedSettings: { getComponent: lazyScreen('RecommendationSettingsScreen') },
  supportPages: { getComponent: lazyScreen('SupportPageScreen') },
  NewsDetails: { getComponent: lazyScreen('ArticleScreen') },
  QuizDetails: { getComponent: lazyScreen('ArticleScreen') },
  FeaturesDetails: { getComponent: lazyScreen('ArticleScreen') },
  BrandstoryDetails: { getComponent: lazyScreen('ArticleScreen') },
  VideoDetails: { getComponent: lazyScreen('ArticleScreen') },
  InterviewDetails: { getComponent: lazyScreen('ArticleScreen') },
  ListicleDetails: { getComponent: lazyScreen('ArticleScreen') },
  AppWalkthroughScreen: { getComponent: lazyScreen('WalkthroughScreen') },
  PreOnBoardingScreen: { getComponent: lazyScreen('WelcomeCountdownScreen') },
  OnBoardingScreen: { getComponent: lazyScreen('SwipeDeckScreen') },
  ProviderSelectionScreen: { getComponent: lazyScreen('ProviderPickerScreen') },
  RecommendationsLoadingScreen: { getComponent: lazyScreen('RecommendationsProgressScreen') },
  Genres: { getComponent: lazyScreen('GenrePickerScreen') },
  Cast: { getComponent: lazyScreen('CastPickerScreen') },
  Crew: { getComponent: lazyScreen('CrewPickerScreen') },
  PostOnboardForYouSeeAll: { getComponent: lazyScreen('PostOnboardingForYouGrid') },
  PlusStreamingService: { getComponent: lazyScreen('PlusStreamingServiceScreen') },
  AllStreamingServices: { getComponent: lazyScreen('AllStreamingServicesScreen') },
  Providers: { getComponent: lazyScreen('ProviderTitlesScreen') },
  IntermediateScreen: { getComponent: lazyScreen('TitleQuickViewSheet'), options: transparentModal },
  ManageDevices: { getComponent: lazyScreen('ManageDevicesScreen') },
  Premium: { getComponent: () => PremiumScreen },
  logoutUser: { getComponent: () => EmptyPage },
  UserProfile: { getComponent: lazyScreen('UserProfileScreen') },
  SubscriptionSeeAll: { getComponent: lazyScreen('SubscriptionSeeAllScreen') },
  SubscriptionManage: { getComponent: lazyScreen('SubscriptionManageScreen') },
  CancelSubscription: { getComponent: lazyScreen('CancelSubscriptionScreen') },
  TVActivationScreen: { getComponent: lazyScreen('TvActivationDoneScreen') },
  TVActivationPage: { getComponent: lazyScreen('TvActivationPromptScreen') },
  ChannelPartnerSeeAll: { getComponent: lazyScreen('PartnerSeeAllScreen') },
  AllContentInfo: { getComponent: lazyScreen('AllContentInfoScreen') },
  EnterNoPage: { getComponent: lazyScreen('WhatsappNumberScreen'), options: alwaysAnimated },
  ThankYouScreen: { getComponent: lazyScreen('WhatsappThankYouScreen'), options: alwaysAnimated },
  WhatsappAlert: { getComponent: lazyScreen('WhatsappAlertsScreen'), options: alwaysAnimated },
};
