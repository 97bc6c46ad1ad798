import { useState, type ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Provider } from 'react-redux';
import { useFonts } from 'expo-font';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { DarkTheme, NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { color } from '@/theme/colors';
import { ActionIconButton } from '@/components/ui/button/ActionIconButton';
import { AdBanner } from '@/components/ad/AdBanner';
import { AppButton } from '@/components/ui/button/AppButton';
import { ArrowButton } from '@/components/ui/button/ArrowButton';
import { AppText } from '@/components/ui/text/AppText';
import { DotSeparator } from '@/components/ui/DotSeparator';
import { ErrorView } from '@/components/page/error/ErrorView';
import { Featured } from '@/components/title/facts/Featured';
import { FlashMessageHost } from '@/components/ui/popup/FlashMessageHost';
import { GradientView } from '@/components/ui/image/GradientView';
import { HomeSectionHeader } from '@/components/widget/HomeSectionHeader';
import { IconButton } from '@/components/ui/button/IconButton';
import { LightTextButton } from '@/components/ui/button/LightTextButton';
import { Loader } from '@/components/ui/loading/Loader';
import { LoaderBox } from '@/components/ui/loading/LoaderBox';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { MainHeader } from '@/components/page/header/MainHeader';
import { Match } from '@/components/title/facts/Match';
import { OnboardProviderText } from '@/components/service/OnboardProviderText';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import { useAlsoReadScrollHandler } from '@/components/article/alsoReadImpression';
import { PageContainer } from '@/components/page/PageContainer';
import { PosterCard } from '@/components/ui/image/PosterCard';
import { ProviderText } from '@/components/service/ProviderText';
import { ScreenBackground } from '@/components/page/ScreenBackground';
import { ScreenHeader } from '@/components/page/header/ScreenHeader';
import { SectionTitle } from '@/components/ui/text/SectionTitle';
import { SectionTitleText } from '@/components/ui/text/SectionTitleText';
import { SeeAllHeader } from '@/components/ui/text/SeeAllHeader';
import { SeeAllText } from '@/components/ui/text/SeeAllText';
import { SelectableImageCard } from '@/scenes/preferences/page/SelectableImageCard';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { SkeletonList } from '@/components/ui/loading/SkeletonList';
import { SkeletonPosterRow } from '@/components/title/card/SkeletonPosterRow';
import { Title } from '@/components/ui/text/Title';
import type { UserSubscription } from '@/constants/records';
import { store } from '@/store/store';
import { fonts } from '@/theme/fonts';
import { IMAGES } from '@/theme/images';
import { useAppNavigation } from '@/utils/appNavigation';
import {
  showErrorMessage,
  showInfoMessage,
  showSuccessMessage,
  showWarningMessage,
} from '@/utils/flashMessages';

const noop = () => {};
const SERVICES = ['Lumen', 'Kathaa', 'Northlight', 'Ping TV'];
const POSTER =
  'data:image/svg+xml,%3Csvg xmlns="http://www.w3.org/2000/svg" width="200" height="260"%3E%3Crect width="200" height="260" fill="%23a8326e"/%3E%3Ccircle cx="100" cy="110" r="60" fill="%23ffc65c"/%3E%3C/svg%3E#';

const Group = ({ name, children }: { name: string; children: ReactNode }) => (
  <View style={styles.group}>
    <AppText text={name} fontStyle="medium" style={styles.groupName} />
    {children}
  </View>
);

const Row = ({ children }: { children: ReactNode }) => <View style={styles.row}>{children}</View>;

const WATCHLIST_BUTTONS = ['watchListButton', 'onlyWatchListButton', 'foru'] as const;
const LIKE_BUTTONS = ['LikeButton', 'likeOnWhite', 'MyProfilelike'] as const;

function Buttons() {
  return (
    <>
      <Group name="AppButton">
        <AppButton text="Proceed" onClick={noop} icon />
        <AppButton
          text="Disabled"
          onClick={noop}
          disabled
          leftIcon
          leftIconPath={IMAGES.clearIcon}
          onClear={() => showInfoMessage('Cleared')}
        />
        <AppButton text="Sort" onClick={noop} leftIcon leftIconPath={IMAGES.clearIcon} badge count={0} />
        <AppButton text="Share" onClick={noop} renderRight={() => <AppText text="  (right)" />} />
      </Group>
      <Group name="ArrowButton">
        <ArrowButton
          text="Filter"
          onClick={noop}
          leftIcon
          leftIconPath={IMAGES.refine_icon}
          badge
          count={2}
        />
        <ArrowButton
          text="Search"
          onClick={noop}
          icon
          leftIcon
          leftIconPath={IMAGES.search}
          badge
          count={0}
        />
      </Group>
      <Group name="IconButton, DotSeparator">
        <Row>
          <IconButton source={IMAGES.clearIcon} onPress={noop} />
          <DotSeparator />
        </Row>
      </Group>
      <Group name="ActionIconButton">
        <Row>
          {WATCHLIST_BUTTONS.flatMap((name) =>
            [false, true].map((isOn) => (
              <ActionIconButton
                key={name + isOn}
                buttonName={name}
                isOn={isOn}
                source={isOn ? IMAGES.actTi : IMAGES.addTowatchlist}
              />
            )),
          )}
          <ActionIconButton buttonName="ShareButton" source={IMAGES.shareIcon} />
        </Row>
        <Row>
          {LIKE_BUTTONS.flatMap((name) =>
            [false, true].map((isOn) => (
              <ActionIconButton
                key={name + isOn}
                buttonName={name}
                isOn={isOn}
                source={IMAGES.likeNewButton}
              />
            )),
          )}
        </Row>
        <Row>
          <ActionIconButton buttonName="DisLikeButton" source={IMAGES.closeplus} />
          <ActionIconButton buttonName="DisLikeButton" isOn source={IMAGES.closeplus} />
          <ActionIconButton buttonName="foruLike" source={IMAGES.Dislikedd} />
          <ActionIconButton buttonName="backButton" source={IMAGES.backward_arrow} />
          <ActionIconButton buttonName="closeButton" source={IMAGES.onboard_closeIcon} />
          <ActionIconButton buttonName="Sorting" source={IMAGES.sort_active_icon} />
          <ActionIconButton buttonName="searchPage" source={IMAGES.search} />
          <View style={styles.whiteBox}>
            <ActionIconButton buttonName="search" source={IMAGES.micIconBig} />
          </View>
          <ActionIconButton buttonName="plain" accessibilityLabel="Like" source={IMAGES.likeNewButton} />
        </Row>
      </Group>
    </>
  );
}

const TextComponents = () => (
  <>
    <Group name="AppText and its presets">
      <AppText text="White, 16, regular" />
      <Row>
        {(['regular', 'light', 'medium', 'semiBold', 'bold', 'extraBold'] as const).map((fontStyle) => (
          <AppText key={fontStyle} text={fontStyle} fontStyle={fontStyle} />
        ))}
      </Row>
      <AppText
        numberOfLines={2}
        text="Two lines of long text, which end in an ellipsis because a synopsis never knows when to stop and goes on about the hero, her brother and the lighthouse."
      />
      <Row>
        <Title text="Title" />
        <SectionTitle text="SectionTitle" />
        <Match text="97% Match" />
        <Featured text="Featured" />
      </Row>
      <Row>
        <LightTextButton title="LightTextButton" onPress={noop} />
        <LightTextButton title="Disabled" disabled onPress={noop} />
        <SeeAllText text="See all" onPress={noop} />
      </Row>
    </Group>
    <Group name="ProviderText: For You, New, elsewhere, section, episode">
      <ProviderText label="movie" providers={SERVICES} pageName="ForYou" />
      <ProviderText label="web series" providers={SERVICES.slice(1)} pageName="New" />
      <ProviderText label="hindi" providers={SERVICES.slice(0, 3)} pageName="MovieDetail" />
      <ProviderText section providers={SERVICES} pageName="MovieDetail" />
      <ProviderText label="english" isEpisodeData providers={SERVICES.slice(0, 1)} pageName="MovieDetail" />
      <OnboardProviderText label="drama" providers={SERVICES} />
    </Group>
    <Group name="Section headers">
      <SeeAllHeader title="Trailers" onPress={noop} />
      <SeeAllHeader title="Similar Movies" />
      <HomeSectionHeader seeAll title="Trending Now" />
      <HomeSectionHeader title="Just Added" />
      <SectionTitleText text="  Cast  " />
    </Group>
  </>
);

function ImageCards() {
  const [selectedGenre, setSelectedGenre] = useState('Thriller');
  return (
    <>
      <Group name="PosterCard: loaded, missing, broken">
        <Row>
          <PosterCard accessibilityLabel="The Lighthouse" source={{ uri: POSTER }} />
          <PosterCard accessibilityLabel="No poster" source={{ uri: 'http://' }} />
          <PosterCard accessibilityLabel="Broken poster" source={{ uri: 'data:image/png,broken' }} />
        </Row>
      </Group>
      <Group name="SelectableImageCard">
        <View style={styles.cardRow}>
          {['Comedy', 'Thriller'].map((genre) => (
            <SelectableImageCard
              key={genre}
              name={genre}
              imageUrl={POSTER}
              isSelected={genre === selectedGenre}
              onPress={() => setSelectedGenre(genre)}
            />
          ))}
        </View>
      </Group>
    </>
  );
}

const LoadingStates = () => (
  <Group name="Loaders and skeletons">
    <Row>
      <Loader />
      <Loader size={20} color={color.accent} />
      <View style={styles.overlayBox}>
        <AppText text="Below" />
        <LoaderOverlay overlay />
      </View>
    </Row>
    <LoaderBox mainContainer={styles.loaderBox} />
    <View style={styles.fullWidth}>
      <SkeletonBlock />
      <SkeletonPosterRow />
      <SkeletonPosterRow small />
      <SkeletonList />
    </View>
  </Group>
);

/** Adds a minute, because the app only counts full days. */
const daysFromToday = (days: number) =>
  new Date(Date.now() + days * 24 * 60 * 60 * 1000 + 60_000).toISOString();
const PLANS: Record<string, UserSubscription[]> = {
  'No plan': [],
  'Free trial': [{ name: 'Strimzo One', free_plan: true, price: 0, expiry: daysFromToday(6) }],
  'Paid plan': [{ name: 'Strimzo Gold', price: 399, plan_code: 'gold', expiry: daysFromToday(200) }],
};

function setPlans(plans: UserSubscription[]) {
  store.dispatch({ type: 'SAVE_MY_SUBSCRIPTION_PLANS', payload: plans });
  store.dispatch({ type: 'SET_PREMIUM_USER', payload: { isPremiumUser: plans.length > 0 } });
}

const Headers = () => (
  <Group name="Tab headers">
    <MainHeader screenName="HomeScreen" route="Home" />
    <Row>
      {Object.entries(PLANS).map(([name, plans]) => (
        <LightTextButton key={name} title={name} onPress={() => setPlans(plans)} />
      ))}
    </Row>
    {['Search', 'ForYou', 'New', 'Profile', 'Watchlist'].map((route) => (
      <MainHeader key={route} route={route} />
    ))}
  </Group>
);

function PagesAndBanners() {
  const navigation = useAppNavigation();
  const [isBroken, setIsBroken] = useState(false);
  const actions: Record<string, () => void> = {
    'Break this page': () => setIsBroken(true),
    'Page that fails to render': () => navigation.navigate('Photos'),
    'Page with an error': () => navigation.navigate('SeeAll'),
    'Page with a long title': () => navigation.navigate('Review'),
    'Article page': () => navigation.navigate('NewsDetails'),
    'Web page': () => void openInAppBrowser('www.example.com'),
    'Unsupported link': () => void openInAppBrowser('strimzo://home'),
    'Success banner': () => showSuccessMessage('Added to your watchlist'),
    'Error banner': () => showErrorMessage('Failed to open content, please try again later.'),
    'Warning banner': () => showWarningMessage('Your plan ends tomorrow'),
    'Info banner': () => showInfoMessage('A new code is on its way'),
  };
  return (
    <Group name="Pages and banners">
      <Row>
        {Object.entries(actions).map(([name, onPress]) => (
          <AppButton
            key={name}
            text={name}
            onClick={onPress}
            buttonStyle={styles.actionButton}
            textStyle={styles.actionText}
          />
        ))}
      </Row>
      {isBroken && <CrashingContent />}
    </Group>
  );
}

const Kit = () => (
  <PageContainer title="The UI kit" translucent handleShare={() => {}}>
    <PagesAndBanners />
    <Headers />
    <TextComponents />
    <Buttons />
    <ImageCards />
    <Group name="AdBanner, GradientView">
      <AdBanner adUnitID="/sample/header" />
      <View style={styles.whiteBox}>
        <GradientView style={styles.gradient} />
      </View>
    </Group>
    <LoadingStates />
  </PageContainer>
);

const CrashingContent = (): ReactNode => {
  throw new Error('This page cannot be rendered');
};

const CrashingPage = () => (
  <PageContainer title="Fails">
    <CrashingContent />
  </PageContainer>
);

function PageWithError() {
  const [attempts, setAttempts] = useState(0);
  return (
    <ScreenBackground>
      <ScreenHeader title={attempts ? `Tried ${attempts} times` : 'Reviews'} textTransform="none" />
      {attempts < 2 ? (
        <ErrorView errorKey="kiterror" handleTryAgain={() => setAttempts(attempts + 1)} />
      ) : (
        <AppText text="Here is the content" />
      )}
    </ScreenBackground>
  );
}

const PageWithLongTitle = () => (
  <PageContainer
    title="the title of this page is far longer than thirty characters"
    translucent
    handleShare={() => {}}
  >
    <AppText text="Content starts below the header" />
  </PageContainer>
);

const ARTICLE = { content_type: 'news', headline: 'A quiet week', _id: 'n1', published_on: '2024-01-02' };

const ArticlePage = () => (
  <PageContainer title="News" translucent handleScroll={useAlsoReadScrollHandler(ARTICLE, 'NewsDetails')}>
    <View style={styles.longArticle}>
      <AppText text="Scroll to the end" />
    </View>
  </PageContainer>
);

const PlaceholderPage = ({ route }: { route: { name: string } }) => (
  <ScreenBackground>
    <ScreenHeader title={route.name} />
    <ScrollView />
  </ScreenBackground>
);

/** `useAppNavigation` only opens the app's own routes, so these pages borrow the names of real ones. */
const PAGES = {
  MainStack: Kit,
  Photos: CrashingPage,
  SeeAll: PageWithError,
  Review: PageWithLongTitle,
  NewsDetails: ArticlePage,
  Settings: PlaceholderPage,
  SubscriptionPlanPage: PlaceholderPage,
  MySubscription: PlaceholderPage,
};

const Stack = createStackNavigator();

/** Shows the components of the UI kit in the browser, to view and try out. */
export function App() {
  const [hasFonts] = useFonts(fonts);
  if (!hasFonts) return null;
  return (
    <SafeAreaProvider>
      <Provider store={store}>
        <NavigationContainer theme={DarkTheme}>
          <Stack.Navigator screenOptions={{ headerShown: false, animation: 'none', cardStyle: { flex: 1 } }}>
            {Object.entries(PAGES).map(([name, page]) => (
              <Stack.Screen key={name} name={name} component={page as () => ReactNode} />
            ))}
          </Stack.Navigator>
        </NavigationContainer>
        <FlashMessageHost />
      </Provider>
    </SafeAreaProvider>
  );
}

const styles = StyleSheet.create({
  group: { gap: 12, padding: 14, borderBottomWidth: StyleSheet.hairlineWidth, borderColor: '#3B2A62' },
  groupName: { color: '#8D7CAA', fontSize: 11, textTransform: 'uppercase', letterSpacing: 1 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 14 },
  cardRow: { flexDirection: 'row', justifyContent: 'center' },
  actionButton: { height: 34, paddingHorizontal: 10 },
  actionText: { fontSize: 12 },
  whiteBox: { padding: 4, backgroundColor: color.white },
  overlayBox: { width: 90, height: 60 },
  loaderBox: { height: 80 },
  fullWidth: { marginHorizontal: -14, gap: 12 },
  gradient: { height: 60 },
  longArticle: { height: 1600 },
});
