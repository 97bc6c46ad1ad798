import { useEffect, useMemo, useReducer, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { PageContainer } from '@/components/page/PageContainer';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { DotSeparatedText } from '@/components/title/facts/DotSeparatedText';
import { AppText } from '@/components/ui/text/AppText';
import { IconTextButton } from '@/components/ui/button/IconTextButton';
import type { EpisodeRecord, TitleRecord } from '@/constants/records';
import type { RootState } from '@/store/rootReducers';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { getContentType } from '@/utils/title/titleEvents';
import { getPosterURL } from '@/utils/title/titleFacts';
import { formatCount } from '@/utils/values';
import { PhotoViewerModal } from '../photos/PhotoViewerModal';
import {
  reportAllEpisodesScreen,
  reportSort,
  reportSeasonChoice,
  reportYearChoice,
} from './allEpisodesEvents';
import { EpisodeFilterDropdown } from './EpisodeFilterDropdown';
import {
  episodeFilterReducer,
  createEpisodeFilter,
  applyEpisodeFilter,
  NOT_SELECTED,
  getSeasonOptions,
  getYearOptions,
  type EpisodeFilterOption,
} from './episodeFilter';
import { EpisodeTile } from './EpisodeTile';

const SEASON_PLACEHOLDER: EpisodeFilterOption = { id: NOT_SELECTED, value: 'Season' };
const YEAR_PLACEHOLDER: EpisodeFilterOption = { id: NOT_SELECTED, value: 'Year' };

/** All episodes of the open series, filtered by season or year. */
export function AllEpisodesScreen() {
  const navigation = useAppNavigation();
  const { source, onSelect } = usePageParams<'AllEpisodes'>();
  const { data: title, episodes } = useSelector(
    (state: RootState) => state.movieOrShowReducer.movieOrShowData,
  );
  const seasons = useMemo(() => getSeasonOptions(episodes.data), [episodes.data]);
  const years = useMemo(() => getYearOptions(episodes.data), [episodes.data]);
  const [filter, dispatch] = useReducer(episodeFilterReducer, seasons, createEpisodeFilter);
  const visibleEpisodes = useMemo(
    () => applyEpisodeFilter(episodes.data, years, filter),
    [episodes.data, years, filter],
  );

  useEffect(() => {
    if (visibleEpisodes.length > 0) reportAllEpisodesScreen(title, source);
    // eslint-disable-next-line react-hooks/exhaustive-deps -- once per season or year, not when sorting
  }, [filter.seasonId, filter.yearId]);

  // The analytics events contain the previous choice, not the new one.
  const chooseSeason = ({ id }: EpisodeFilterOption) => {
    dispatch({ type: 'seasonChosen', id });
    reportSeasonChoice(title, filter.seasonId);
  };
  const chooseYear = ({ id }: EpisodeFilterOption) => {
    dispatch({ type: 'yearChosen', id });
    if (id !== NOT_SELECTED) reportYearChoice(title, filter.yearId);
  };
  const selectEpisode = (episode: EpisodeRecord) => {
    navigation.goBack();
    onSelect?.(episode);
  };

  return (
    <PageContainer removeScrollView title="Seasons & Episodes">
      <SeriesHeader title={title} seasonCount={seasons.length} />
      <View style={styles.filters}>
        {seasons.length > 0 && (
          <EpisodeFilterDropdown
            data={filter.seasonId === NOT_SELECTED ? [SEASON_PLACEHOLDER, ...seasons] : seasons}
            selectedItem={filter.seasonId}
            onSelection={chooseSeason}
          />
        )}
        <AppText text="OR" fontStyle="medium" style={styles.or} />
        {seasons.length > 0 && (
          <EpisodeFilterDropdown
            data={filter.yearId === NOT_SELECTED ? [YEAR_PLACEHOLDER, ...years] : years}
            selectedItem={filter.yearId}
            onSelection={chooseYear}
          />
        )}
        <IconTextButton
          item={SORT_ICON}
          imageStyle={styles.sortIcon}
          style={styles.sortButton}
          buttonProps={SORT_BUTTON_PROPS}
          onPress={() => {
            dispatch({ type: 'sortPressed' });
            reportSort(filter.seasonId, { isDescending: filter.isNextSortDescending });
          }}
        />
      </View>
      {visibleEpisodes.length === 0 ? (
        <AppText
          text="Selected season doesn't have episodes, we will add it soon.."
          style={styles.emptyMessage}
        />
      ) : (
        <FlatList
          data={visibleEpisodes}
          numColumns={2}
          keyExtractor={(_episode, index) => String(index)}
          showsVerticalScrollIndicator={false}
          columnWrapperStyle={styles.row}
          contentContainerStyle={styles.grid}
          renderItem={({ item }) => <EpisodeTile episode={item} onPress={selectEpisode} />}
        />
      )}
    </PageContainer>
  );
}

function SeriesHeader({ title, seasonCount }: { title: TitleRecord; seasonCount: number }) {
  const [isPosterOpen, setIsPosterOpen] = useState(false);
  const poster = getPosterURL(title);
  return (
    <View style={styles.series}>
      <PosterImage
        source={poster}
        width={moderateScale(81)}
        height={moderateScale(111)}
        borderRadius={moderateScale(5)}
        accessibilityLabel="Poster"
        onPress={() => setIsPosterOpen(true)}
      />
      <View style={styles.facts}>
        <AppText text={title.name} fontStyle="bold" style={styles.name} />
        <DotSeparatedText contentType={title.content_type} genres={title.genres} />
        {getContentType(title.content_type) === 'show' && (
          <View style={styles.pill}>
            <AppText text={formatFacts(title, seasonCount)} style={styles.pillText} />
          </View>
        )}
      </View>
      <PhotoViewerModal
        photos={[{ url: poster, _id: title._id, Title: title.name, name: title.name }]}
        startIndex={isPosterOpen ? 0 : null}
        source="ActorDetails"
        onClose={() => setIsPosterOpen(false)}
      />
    </View>
  );
}

/** Returns a line such as "2019 -  2023 . 3 Seasons . 24 Episodes". */
function formatFacts(
  { release_year, show_end_year, episodes = [] }: TitleRecord,
  seasonCount: number,
): string {
  return [
    release_year && `${release_year} - `,
    show_end_year && ` ${show_end_year} . `,
    seasonCount > 0 && `${formatCount(seasonCount, 'Season')} . `,
    formatCount(episodes.length, 'Episode'),
  ]
    .filter(Boolean)
    .join('');
}

const SORT_ICON = { path: IMAGES.sort };
const SORT_BUTTON_PROPS = { accessibilityLabel: 'Sort', hitSlop: 10 };

const styles = StyleSheet.create({
  series: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(14),
    marginHorizontal: PAGE_MARGIN,
  },
  facts: { flex: 1, gap: moderateScale(6) },
  name: { color: color.white, fontSize: moderateScale(16) },
  pill: {
    alignSelf: 'flex-start',
    paddingVertical: moderateScale(4),
    paddingHorizontal: moderateScale(10),
    borderRadius: moderateScale(12),
    backgroundColor: color.subtleBackground,
  },
  pillText: { color: color.softText, fontSize: moderateScale(11) },
  filters: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginVertical: moderateScale(18),
    marginHorizontal: PAGE_MARGIN,
  },
  or: { color: color.mutedText, fontSize: moderateScale(12) },
  sortButton: { padding: moderateScale(6) },
  sortIcon: { width: moderateScale(18), height: moderateScale(18) },
  emptyMessage: {
    marginTop: moderateScale(150),
    marginHorizontal: moderateScale(40),
    color: color.white,
    fontSize: moderateScale(14),
    textAlign: 'center',
  },
  row: { justifyContent: 'space-between' },
  grid: { paddingHorizontal: PAGE_MARGIN, paddingBottom: moderateScale(30) },
});
