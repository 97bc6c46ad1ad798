import type { ComponentType } from 'react';
import { CardStyleInterpolators, type StackNavigationOptions } from '@react-navigation/stack';
import { ErrorFallbackScreen } from '@/components/page/error/ErrorFallbackScreen';
import type { ParamsOf } from '@/constants/pageParams';
import type { PageName, RouteName } from '@/constants/routeNames';
import { platformName } from '@/platform/platformName';
import { PremiumScreen } from '@/scenes/premium/PremiumScreen';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';
import { getRouteContentType } from './links/linkTargets';
import { screen } from './screenLoader';
import { SplashScreen } from './start/SplashScreen';
import { TabNavigator } from './tabs/TabNavigator';

type Route<Name extends PageName> = {
  getComponent: () => ComponentType;
  /** Defaults. Params passed by the opener take precedence. */
  initialParams?: Partial<ParamsOf<Name>>;
  options?:
    StackNavigationOptions | ((page: { route: { params?: { title?: string } } }) => StackNavigationOptions);
};

const alwaysAnimated: StackNavigationOptions = { animation: 'default' };

/** The page below stays visible. */
const transparentModal: StackNavigationOptions = {
  presentation: 'transparentModal',
  animation: platformName() === 'ios' ? 'default' : 'none',
  cardStyle: { flex: 1, backgroundColor: 'transparent' },
};

const EmptyPage = () => null;

/** A swipe must not close a payment. */
const withoutSwipeBack: StackNavigationOptions = { gestureEnabled: false };

/** Each kind of title has its own route name. */
const titlePage = (name: RouteName) => ({
  getComponent: screen('TitleDetailScreen'),
  initialParams: { contentType: getRouteContentType(name), name: '' },
});

export const ROUTES: { [Name in PageName]: Route<Name> } = {
  SplashScreen: { getComponent: () => SplashScreen },
  MainStack: {
    getComponent: () => TabNavigator,
    options: { cardStyleInterpolator: CardStyleInterpolators.forRevealFromBottomAndroid },
  },
  SubscriptionPlanPage: { getComponent: screen('SubscriptionPlanPageScreen') },
  SubscriptionPlanDetail: { getComponent: screen('SubscriptionPlanDetailScreen') },
  ApplyCoupon: { getComponent: screen('ApplyCouponScreen') },
  PersonalDetails: { getComponent: screen('PersonalDetailsScreen') },
  CreateAccount: { getComponent: screen('CreateAccountScreen') },
  DeleteAccountOtp: { getComponent: screen('CreateAccountScreen') },
  PurchaseRazorPay: { getComponent: screen('PurchaseScreen'), options: withoutSwipeBack },
  MySubscription: { getComponent: screen('MySubscriptionScreen') },
  Search: { getComponent: screen('SearchScreen') },
  SubsWebView: {
    getComponent: screen('WebPageView'),
    options: ({ route }) => ({
      headerShown: true,
      headerStyle: { backgroundColor: color.background },
      headerTitleStyle: { fontSize: moderateScale(16), ...Typography.FONT_BOLD },
      title: route.params?.title,
    }),
  },
  InAppPurchase: { getComponent: screen('PurchaseScreen'), options: withoutSwipeBack },
  InApp: { getComponent: screen('PurchaseScreen'), options: withoutSwipeBack },
  ChannelPartnerDetails: { getComponent: screen('PartnerScreen') },
  SportsDetail: { getComponent: screen('SportsDetailScreen') },
  MatchDetailScreen: { getComponent: screen('MatchDetailPage') },
  MovieDetail: titlePage('MovieDetail'),
  ShowDetail: titlePage('ShowDetail'),
  ShortFilmDetail: titlePage('ShortFilmDetail'),
  DocumentaryDetail: titlePage('DocumentaryDetail'),
  WebSeriesDetail: titlePage('WebSeriesDetail'),
  TVShowsDetail: titlePage('TVShowsDetail'),
  Trailer: { getComponent: screen('TrailerScreen'), initialParams: { movieId: '0' } },
  Refine: { getComponent: screen('RefineScreen') },
  MoodScreen: { getComponent: screen('MoodPickerScreen') },
  SelectedMoodScreen: { getComponent: screen('MoodTitlesScreen') },
  TimeToKill: { getComponent: screen('TimeToKillScreen') },
  SeeAll: { getComponent: screen('SeeAllScreen') },
  Review: { getComponent: screen('CriticReviewsScreen') },
  CastDetail: {
    getComponent: screen('CastDetailScreen'),
    initialParams: { id: '0', type: 'cast' },
  },
  CastMoiveTVSeeAll: { getComponent: screen('CastTitlesSeeAllScreen') },
  SignInOrRegister: { getComponent: screen('SignInOrRegisterScreen') },
  SSOSignIn: { getComponent: screen('SsoSignInScreen') },
  CreatePassword: { getComponent: screen('CreatePasswordScreen') },
  AccountRegistered: { getComponent: screen('AccountRegisteredScreen') },
  ForgotPassword: { getComponent: screen('ForgotPasswordScreen') },
  ResetPassword: { getComponent: screen('ResetPasswordScreen') },
  ConnectTV: { getComponent: screen('ConnectTvScreen') },
  TVLogin: { getComponent: screen('TvLoginScreen') },
  Notifications: { getComponent: screen('NotificationSettingsScreen') },
  Photos: { getComponent: screen('PhotosScreen') },
  Settings: { getComponent: screen('SettingsScreen') },
  EditProfile: { getComponent: screen('EditProfileScreen') },
  DeleteAccount: { getComponent: screen('DeleteAccountReasonsScreen') },
  DeleteAccountConfirm: { getComponent: screen('DeleteAccountConfirmScreen') },
  ChangePhoto: { getComponent: screen('ChangePhotoScreen') },
  PickCamera: { getComponent: screen('CameraCaptureScreen') },
  SimilarMovies: { getComponent: screen('SimilarTitlesScreen') },
  AllEpisodes: { getComponent: screen('AllEpisodesScreen') },
  VideoSettings: { getComponent: screen('VideoPlaybackSettingsScreen') },
  ServerError: { getComponent: () => ErrorFallbackScreen },
  MyLanguages: { getComponent: screen('LanguagePickerScreen') },
  LanguageSelectionScreen: { getComponent: screen('LanguagePickerScreen') },
  MyProviders: { getComponent: screen('ProviderPickerScreen') },
  MyOnBoarding: { getComponent: screen('SwipeDeckScreen') },
  MyGenres: { getComponent: screen('GenrePickerScreen') },
  MyCasts: { getComponent: screen('CastPickerScreen') },
  MyCrews: { getComponent: screen('CrewPickerScreen') },
  ReviewDetails: { getComponent: screen('ArticleScreen') },
  CriticReviewDetails: { getComponent: screen('ArticleScreen') },
  TopNews: { getComponent: screen('ArticleListScreen') },
  NewsRoom: { getComponent: screen('ArticleListScreen') },
  MovieOrShowListicle: { getComponent: screen('ArticleListScreen') },
  CastOrCrewListicle: { getComponent: screen('ArticleListScreen') },
  Interviews: { getComponent: screen('ArticleListScreen') },
  RecommendedSettings: { getComponent: screen('RecommendationSettingsScreen') },
  supportPages: { getComponent: screen('SupportPageScreen') },
  NewsDetails: { getComponent: screen('ArticleScreen') },
  QuizDetails: { getComponent: screen('ArticleScreen') },
  FeaturesDetails: { getComponent: screen('ArticleScreen') },
  BrandstoryDetails: { getComponent: screen('ArticleScreen') },
  VideoDetails: { getComponent: screen('ArticleScreen') },
  InterviewDetails: { getComponent: screen('ArticleScreen') },
  ListicleDetails: { getComponent: screen('ArticleScreen') },
  AppWalkthroughScreen: { getComponent: screen('WalkthroughScreen') },
  PreOnBoardingScreen: { getComponent: screen('WelcomeCountdownScreen') },
  OnBoardingScreen: { getComponent: screen('SwipeDeckScreen') },
  ProviderSelectionScreen: { getComponent: screen('ProviderPickerScreen') },
  RecommendationsLoadingScreen: { getComponent: screen('RecommendationsProgressScreen') },
  Genres: { getComponent: screen('GenrePickerScreen') },
  Cast: { getComponent: screen('CastPickerScreen') },
  Crew: { getComponent: screen('CrewPickerScreen') },
  PostOnboardForYouSeeAll: { getComponent: screen('PostOnboardingForYouGrid') },
  PlusStreamingService: { getComponent: screen('PlusStreamingServiceScreen') },
  AllStreamingServices: { getComponent: screen('AllStreamingServicesScreen') },
  Providers: { getComponent: screen('ProviderTitlesScreen') },
  IntermediateScreen: { getComponent: screen('TitleQuickViewSheet'), options: transparentModal },
  ManageDevices: { getComponent: screen('ManageDevicesScreen') },
  Premium: { getComponent: () => PremiumScreen },
  logoutUser: { getComponent: () => EmptyPage },
  UserProfile: { getComponent: screen('UserProfileScreen') },
  SubscriptionSeeAll: { getComponent: screen('SubscriptionSeeAllScreen') },
  SubscriptionManage: { getComponent: screen('SubscriptionManageScreen') },
  CancelSubscription: { getComponent: screen('CancelSubscriptionScreen') },
  TVActivationScreen: { getComponent: screen('TvActivationDoneScreen') },
  TVActivationPage: { getComponent: screen('TvActivationPromptScreen') },
  ChannelPartnerSeeAll: { getComponent: screen('PartnerSeeAllScreen') },
  AllContentInfo: { getComponent: screen('AllContentInfoScreen') },
  EnterNoPage: { getComponent: screen('WhatsappNumberScreen'), options: alwaysAnimated },
  ThankYouScreen: { getComponent: screen('WhatsappThankYouScreen'), options: alwaysAnimated },
  WhatsappAlert: { getComponent: screen('WhatsappAlertsScreen'), options: alwaysAnimated },
};
