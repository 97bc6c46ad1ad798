import { useEffect, useRef } from 'react';
import { ScrollView, StyleSheet, TouchableOpacity, View } from 'react-native';
import { corvidApi } from '@/api/corvidApi';
import { AddToWatchlistButton } from '@/components/title/watchlist/AddToWatchlistButton';
import { AppText } from '@/components/ui/text/AppText';
import { ScreenBackground } from '@/components/page/ScreenBackground';
import { TitleOptionsButton } from '@/components/title/options/TitleOptionsButton';
import { TitlePosterCard } from '@/components/title/card/TitlePosterCard';
import { TrailerButton } from '@/components/title/trailer/TrailerButton';
import { WatchNowButton } from '@/components/title/watch/WatchNowButton';
import { WatchOptionsSheet, type WatchOptionsSheetHandle } from '@/components/title/watch/WatchOptionsSheet';
import type { TitleRecord } from '@/constants/records';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { useContextStore } from '@/context-store/StoreProvider';
import { useTitleFlags } from '@/context-store/useTitleFlags';
import { useAppNavigation } from '@/utils/appNavigation';
import { getTitleDetailParams } from '@/utils/title/titleDetailParams';
import { getPosterURL } from '@/utils/title/titleFacts';
import { RoutesWithStubs } from './parts/RoutesWithStubs';
import './parts/signInFromUrl';

const useTitles = () => {
  const titles = useContextStore((state) => state.recommendations.data);
  useEffect(() => {
    void corvidApi
      .fetchPostOnboardingRecommendations({ limit: 40 })
      .then(({ data }) => dispatchBoth('FETCH_RECOMMENDATIONS_SUCCESS', { response: data!.data }));
  }, []);
  return titles;
};

/** A feed like the app's: the poster, facts and buttons of each title. */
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
            showWatchOptions={(providers) => sheet.current?.show({ providers })}
          />
        ))}
      </ScrollView>
      <WatchOptionsSheet ref={sheet} />
    </ScreenBackground>
  );
}

type FeedRowProps = {
  title: TitleRecord;
  showWatchOptions: (watchOptions: TitleRecord['where_to_watch']) => void;
};

function FeedRow({ title, showWatchOptions }: FeedRowProps) {
  const { hidden } = useTitleFlags(title);
  const navigation = useAppNavigation();
  const openTitle = () => navigation.navigate('MovieDetail', getTitleDetailParams(title, 'ForYou'));
  if (hidden) return null;
  return (
    <TouchableOpacity role="article" aria-label={title.name} onPress={openTitle} style={styles.row}>
      <TitlePosterCard showData={title} source={getPosterURL(title)} onPress={openTitle} />
      <View style={styles.facts}>
        <AppText text={title.name} fontStyle="semiBold" />
        <View style={styles.buttons}>
          <AddToWatchlistButton item={title} buttonName="foru" />
          <TrailerButton />
          <TitleOptionsButton item={title} />
        </View>
        <WatchNowButton item={title} openWatchOptionSheet={showWatchOptions} />
      </View>
    </TouchableOpacity>
  );
}

export const App = () => <RoutesWithStubs start="ForYou" screens={{ ForYou: Feed }} />;

const styles = StyleSheet.create({
  feed: { padding: 12, gap: 8 },
  row: { flexDirection: 'row', gap: 10 },
  facts: { flex: 1, gap: 12 },
  buttons: { flexDirection: 'row', alignItems: 'center', gap: 12 },
});
