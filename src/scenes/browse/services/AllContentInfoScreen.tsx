import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { corvidApi } from '@/api/corvidApi';
import { getRankedServices } from '@/components/service/getRankedServices';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import * as smartlook from '@/platform/analytics/smartlook';
import { platformName } from '@/platform/platformName';
import { dispatchRequest } from '@/store/dispatchRequest';
import type { RootState } from '@/store/rootReducers';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { usePageParams } from '@/utils/appNavigation';
import { logIfBug } from '@/utils/caughtErrors';
import { toEntryPage } from '../grid/toEntryPage';
import { useGridList } from '../grid/useGridList';
import { TileGridPage } from './TileGridPage';
import { TitleCountTile } from './TitleCountTile';
import { ServiceCountTile } from './ServiceCountTile';

/** Shows how many films and series there are for each service, genre or language. No page opens it yet. */
export function AllContentInfoScreen() {
  const { typeofScreen } = usePageParams<'AllContentInfo'>();
  if (typeofScreen === 'provider') return <Services />;
  return typeofScreen === 'genre' ? <Genres /> : <Languages />;
}

const GRID_OPTIONS = {
  limit: 15,
  step: 5,
  onRequest: () => smartlook.trackNavigation('SearchAllStreamingServices', 'enter'),
};

async function fetchServices(paging: { limit: number; page?: number }) {
  const request = { ...paging, module_name: 'Providers', platform: platformName() };
  try {
    const response = await dispatchRequest('INITIATE_FETCH_SERVICE_PROVIDERS_LOAD_MORE_LIST', request);
    return toEntryPage(response.rank && getRankedServices(response), response.nextPage);
  } catch (error) {
    logIfBug(error);
    return undefined;
  }
}

function Services() {
  const list = useGridList({ fetchEntries: fetchServices, ...GRID_OPTIONS });
  // The search page may have loaded the first services already. If so, show those until the user scrolls to the end.
  const preloadedServices = useSelector((state: RootState) => state.providerReducer.data);
  const [hasRequestedMore, setHasRequestedMore] = useState(false);
  const loadMore = () => {
    setHasRequestedMore(true);
    void list.loadMore();
  };
  return (
    <TileGridPage
      title="All Streaming Services"
      {...list}
      entries={preloadedServices.length > 0 && !hasRequestedMore ? preloadedServices : list.entries}
      loadMore={loadMore}
      renderEntry={(service) => <ServiceCountTile service={service} />}
    />
  );
}

const Genres = () => (
  <TileGridPage
    title="All Genre"
    {...useGridList({
      fetchEntries: async (paging) => {
        const { data: response } = await corvidApi.getAllGenres(paging);
        return toEntryPage(response?.data.genres, response?.data.nextPage);
      },
      ...GRID_OPTIONS,
    })}
    renderEntry={({ name, icon_url, total_movies, total_shows }) => (
      <TitleCountTile name={name} filmCount={total_movies} seriesCount={total_shows}>
        <Image source={icon_url} contentFit="contain" style={styles.genreIcon} />
        <AppText text={name} fontStyle="medium" style={styles.name} />
      </TitleCountTile>
    )}
  />
);

const Languages = () => (
  <TileGridPage
    title="All Languages"
    {...useGridList({
      fetchEntries: async (paging) => {
        const { data: response } = await corvidApi.getAllLanguages({ ...paging, platform: platformName() });
        return toEntryPage(response?.data.languages, response?.data.nextPage);
      },
      ...GRID_OPTIONS,
    })}
    renderEntry={({ language, icon, total_movies, total_shows }) => (
      <TitleCountTile name={language} filmCount={total_movies} seriesCount={total_shows}>
        <View style={styles.letterBadge}>
          <AppText text={icon} fontStyle="bold" style={styles.letter} />
        </View>
        <AppText text={language} fontStyle="medium" style={styles.name} />
      </TitleCountTile>
    )}
  />
);

const styles = StyleSheet.create({
  genreIcon: { width: moderateScale(50), height: moderateScale(50) },
  name: { marginTop: moderateScale(4), color: color.white, fontSize: moderateScale(12) },
  letterBadge: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(55),
    height: moderateScale(55),
    borderRadius: moderateScale(55) / 2,
    backgroundColor: color.roundButton,
  },
  letter: { color: color.white, fontSize: moderateScale(18) },
});
