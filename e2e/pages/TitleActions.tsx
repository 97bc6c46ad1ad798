import { useEffect, useRef } from 'react';
import { ScrollView, StyleSheet, TouchableOpacity, View } from 'react-native';
import { useRoute } from '@react-navigation/native';
import { corvidApi } from '@/api/corvidApi';
import { color } from '@/theme/colors';
import { AddToWatchlistButton } from '@/components/title/watchlist/AddToWatchlistButton';
import { AppText } from '@/components/ui/text/AppText';
import { BlurModal } from '@/components/ui/popup/BlurModal';
import { PosterImage } from '@/components/ui/picture/PosterImage';
import { ScreenBackground } from '@/components/page/ScreenBackground';
import { TitleOptionsButton } from '@/components/title/options/TitleOptionsButton';
import { TitlePosterCard } from '@/components/title/card/TitlePosterCard';
import { TrailerButton } from '@/components/title/trailer/TrailerButton';
import { WatchlistSignInPrompt } from '@/components/title/watchlist/WatchlistSignInPrompt';
import { WatchNowButton } from '@/components/title/watch/WatchNowButton';
import { WatchOptionsSheet, type WatchOptionsSheetHandle } from '@/components/title/watch/WatchOptionsSheet';
import type { RouteName } from '@/constants/routeNames';
import type { TitleRecord } from '@/constants/records';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { useContextStore } from '@/context-store/StoreProvider';
import { useTitleFlags } from '@/context-store/useTitleFlags';
import { setLoginSuccessData } from '@/store/actions/user';
import { store } from '@/store/store';
import { useAppNavigation } from '@/utils/appNavigation';
import { titleDetailParams } from '@/utils/title/titleDetailParams';
import { getPosterURL } from '@/utils/title/titleFacts';
import { PagesWithArrival } from './parts/PagesWithArrival';

const address = new URLSearchParams(window.location.search);
if (address.has('signedIn')) store.dispatch(setLoginSuccessData({ loginType: 'kx', userId: 'kx-7' }));

const useTitles = () => {
  const titles = useContextStore((state) => state.recommendations.data);
  useEffect(() => {
    void corvidApi
      .fetchPostOnboardingRecommendations({ page: 1, limit: 40 })
      .then(({ data }) => dispatchBoth('FETCH_RECOMMENDATIONS_SUCCESS', { response: data!.data }));
  }, []);
  return titles;
};

/** A feed as a person knows it: poster, facts and everything that can be done with a title. */
function Feed() {
  const titles = useTitles();
  const sheet = useRef<WatchOptionsSheetHandle>(null);
  return (
    <ScreenBackground>
      <ScrollView contentContainerStyle={styles.feed}>
        {titles.map((title) => (
          <FeedRow
            key={title._id}
            title={title}
            showOffers={(providers) => sheet.current?.show({ providers })}
          />
        ))}
      </ScrollView>
      <WatchOptionsSheet ref={sheet} />
    </ScreenBackground>
  );
}

type FeedRowProps = { title: TitleRecord; showOffers: (offers: TitleRecord['where_to_watch']) => void };

function FeedRow({ title, showOffers }: FeedRowProps) {
  const { hidden } = useTitleFlags(title);
  const navigation = useAppNavigation();
  const open = () => navigation.navigate('MovieDetail', titleDetailParams(title, 'ForYou'));
  if (hidden) return null;
  return (
    <TouchableOpacity role="article" aria-label={title.name} onPress={open} style={styles.row}>
      <TitlePosterCard showData={title} source={getPosterURL(title)} onPress={open} />
      <View style={styles.facts}>
        <AppText text={title.name} fontStyle="semiBold" />
        <View style={styles.buttons}>
          <AddToWatchlistButton item={title} buttonName="foru" />
          <TrailerButton />
          <TitleOptionsButton item={title} />
        </View>
        <WatchNowButton item={title} openWatchOptionSheet={showOffers} />
      </View>
    </TouchableOpacity>
  );
}

const SECTIONS = ['widget1', 'widget7', 'widget_free_movies', 'widget_trailers', 'watchlist', 'showPopUp'];

/** The same titles as the rows of Home and the grids behind them show them. */
function Rows() {
  const titles = useTitles();
  const { name } = useRoute();
  return (
    <ScreenBackground>
      <ScrollView>
        {SECTIONS.map((section) => (
          <View key={section}>
            <AppText text={section} style={styles.heading} />
            <ScrollView horizontal contentContainerStyle={styles.posters}>
              {titles.slice(0, 12).map((title) => (
                <TitlePosterCard
                  key={title._id}
                  showData={title}
                  source={getPosterURL(title, section.startsWith('widget_') || section === 'showPopUp')}
                  section={section}
                  showDetails
                  WatchListButton={<AddToWatchlistButton item={title} buttonName="carousalButton" />}
                />
              ))}
            </ScrollView>
          </View>
        ))}
        <AppText text={`Looks and pictures on ${name}`} style={styles.heading} />
        <View style={styles.looks}>
          {['watchListButton', 'infoWatchlist', 'carousalButton', ''].map((look) => (
            <AddToWatchlistButton key={look} item={titles[0]} buttonName={look} />
          ))}
          <PosterImage width={90} height={130} />
          <PosterImage width={90} height={130} source={`${window.location.origin}/images/none.webp`} />
        </View>
      </ScrollView>
    </ScreenBackground>
  );
}

const Prompt = () => (
  <ScreenBackground>
    <BlurModal modalVisible look="tall">
      <WatchlistSignInPrompt
        isFirstReminder={address.get('prompt') === 'first'}
        rateThisMovie={address.get('prompt') === 'third'}
      />
    </BlurModal>
  </ScreenBackground>
);

/** The parts of title cards, on the routes that change them. `?route=` opens another one first. */
export const App = () => (
  <PagesWithArrival
    start={(address.get('route') ?? 'ForYou') as RouteName}
    screens={{ ForYou: Feed, HomeScreen: Rows, SeeAll: Rows, Settings: Prompt }}
  />
);

const styles = StyleSheet.create({
  feed: { padding: 12, gap: 8 },
  row: { flexDirection: 'row', gap: 10 },
  facts: { flex: 1, gap: 12 },
  buttons: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  heading: { margin: 12, color: color.white, fontSize: 14 },
  posters: { gap: 12, paddingHorizontal: 14 },
  looks: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12, padding: 12 },
});
