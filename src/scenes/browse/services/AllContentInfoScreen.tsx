import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { corvidApi } from '@/api/corvidApi';
import { getRankedServices } from '@/components/service/getRankedServices';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import * as smartlook from '@/platform/measuring/smartlook';
import { platformName } from '@/platform/platformName';
import { dispatchRequest } from '@/store/dispatchRequest';
import type { RootState } from '@/store/rootReducers';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { usePageParams } from '@/utils/appNavigation';
import { logIfBug } from '@/utils/caughtErrors';
import { toGridPage } from '../grid/toGridPage';
import { useGridList } from '../grid/useGridList';
import { CountGrid, CountTile } from './CountTile';
import { ServiceCountTile } from './ServiceCountTile';

/** The numbers of films and series on each service, of each genre or in each language. */
export function AllContentInfoScreen() {
  const { typeofScreen } = usePageParams<'AllContentInfo'>();
  if (typeofScreen === 'provider') return <Services />;
  return typeofScreen === 'genre' ? <Genres /> : <Languages />;
}

const PAGING = {
  limit: 15,
  step: 5,
  onAsk: () => smartlook.navigation('SearchAllStreamingServices', 'enter'),
};

async function fetchServices(wish: { limit: number; page?: number }) {
  const request = { ...wish, module_name: 'Providers', platform: platformName() };
  try {
    const answer = await dispatchRequest('INITIATE_FETCH_SERVICE_PROVIDERS_LOAD_MORE_LIST', request);
    return toGridPage(answer.rank && getRankedServices(answer), answer.nextPage);
  } catch (error) {
    logIfBug(error);
    return undefined;
  }
}

function Services() {
  const list = useGridList({ fetchEntries: fetchServices, ...PAGING });
  // The search page has already loaded the first services. Show those until the user wants more.
  const known = useSelector((state: RootState) => state.providerReducer.data);
  const [wantsMore, setWantsMore] = useState(false);
  const loadMore = () => {
    setWantsMore(true);
    void list.loadMore();
  };
  return (
    <CountGrid
      title="All Streaming Services"
      {...list}
      entries={known.length > 0 && !wantsMore ? known : list.entries}
      loadMore={loadMore}
      renderEntry={(service) => <ServiceCountTile service={service} />}
    />
  );
}

const Genres = () => (
  <CountGrid
    title="All Genre"
    {...useGridList({
      fetchEntries: async (wish) => {
        const { data: answer } = await corvidApi.getAllGenres(wish);
        return toGridPage(answer?.data.genres, answer?.data.nextPage);
      },
      ...PAGING,
    })}
    renderEntry={({ name, icon_url, total_movies, total_shows }) => (
      <CountTile name={name} movies={total_movies} shows={total_shows}>
        <Image source={icon_url} contentFit="contain" style={styles.genre} />
        <AppText text={name} fontStyle="medium" style={styles.name} />
      </CountTile>
    )}
  />
);

const Languages = () => (
  <CountGrid
    title="All Languages"
    {...useGridList({
      fetchEntries: async (wish) => {
        const { data: answer } = await corvidApi.getAllLanguages({ ...wish, platform: platformName() });
        return toGridPage(answer?.data.languages, answer?.data.nextPage);
      },
      ...PAGING,
    })}
    renderEntry={({ language, icon, total_movies, total_shows }) => (
      <CountTile name={language} movies={total_movies} shows={total_shows}>
        <View style={styles.badge}>
          <AppText text={icon} fontStyle="bold" style={styles.letter} />
        </View>
        <AppText text={language} fontStyle="medium" style={styles.name} />
      </CountTile>
    )}
  />
);

const styles = StyleSheet.create({
  genre: { width: moderateScale(50), height: moderateScale(50) },
  name: { marginTop: moderateScale(4), color: color.white, fontSize: moderateScale(12) },
  badge: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(55),
    height: moderateScale(55),
    borderRadius: moderateScale(55) / 2,
    backgroundColor: color.roundButton,
  },
  letter: { color: color.white, fontSize: moderateScale(18) },
});
