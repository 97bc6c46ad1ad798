import { useRoute } from '@react-navigation/native';
import { countTitleClick } from '@/account/engagementCounter';
import type { RankingEntry, TitleRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import * as smartlook from '@/platform/analytics/smartlook';
import { useAppNavigation } from '@/utils/appNavigation';
import { getTitleDetailParams } from '@/utils/title/titleDetailParams';
import { getTitleId } from '@/utils/title/titleFacts';
import { isFreeOnYouTube } from '@/utils/title/watchOptions';
import { openSportsRecord } from '../openSportsRecord';
import {
  reportRowSportsRecordClick,
  reportRowTitleClick,
  reportWatchWidgetClick,
  reportWidgetSpecificClick,
  type RowLocation,
} from './rowTitleEvents';
import { createPlaylistParams } from '../trailer/trailerPlaylist';
import { getRowType } from './rowTypes';

type RowTitlePressOptions = {
  item: TitleRecord;
  allData: TitleRecord[];
  /** The trailers for the player, including those that aren't in the row. Empty if the row doesn't open trailers. */
  allTrailerEntries: RankingEntry[];
  section: string;
  widgetName: string;
  pageName: string;
  fromSeeAll: boolean;
};

/** Returns the press handler of a row's card, which opens the page that suits the title and its row. */
export function useRowTitlePress({
  item,
  allData,
  allTrailerEntries,
  section,
  widgetName,
  pageName,
  fromSeeAll,
}: RowTitlePressOptions): () => void {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();
  const location: RowLocation = { widgetName, pageName, routeName, fromSeeAll };

  const openPage = (route: 'Trailer' | 'IntermediateScreen' | 'MovieDetail', params: object) => {
    smartlook.trackNavigation('HomeScreen', 'exit');
    navigation.push(route, { ...params });
  };
  const getDetailParams = (source: string) => ({
    ...getTitleDetailParams(item, source),
    showOnlyMovieButton: isFreeOnYouTube(item),
    sourceWidget: widgetName,
    keywordSearched: '',
    section,
  });

  const openTrailer = () => {
    reportWatchWidgetClick(item, location);
    if (!item.videos_trailers?.length) return;
    openPage('Trailer', {
      movieId: getTitleId(item),
      pageName,
      contentType: item.content_type,
      allData,
      newData: allTrailerEntries,
      ...createPlaylistParams(item, allTrailerEntries, allData),
    });
  };

  const openQuickView = () => {
    reportWatchWidgetClick(item, location);
    reportRowTitleClick(item, location);
    const { id, seoKey, contentType, name } = getTitleDetailParams(item, pageName);
    openPage('IntermediateScreen', {
      id,
      seoKey,
      contentType,
      name,
      section,
      source: pageName,
      sourceWidget: widgetName,
      keywordSearched: '',
      watchlistMovieShow: true,
      clickedData: item,
      showOnlyMovieButton: !item.videos_trailers?.length,
    });
  };

  const openShortFilm = () => {
    reportWatchWidgetClick(item, location);
    reportRowTitleClick(item, location);
    openPage('MovieDetail', {
      ...getDetailParams('shortFilms'),
      watchlistMovieShow: true,
      clickedData: item,
    });
  };

  const openDetails = () => {
    if (!getTitleId(item)) return;
    reportRowTitleClick(item, location);
    reportWidgetSpecificClick(item, widgetName);
    openPage('MovieDetail', getDetailParams(pageName));
  };

  const pressHandlers = {
    details: openDetails,
    trailer: openTrailer,
    quickView: openQuickView,
    shortFilm: openShortFilm,
  };

  return () => {
    // Let the card show its pressed state first.
    requestAnimationFrame(() => {
      if (!navigation.isFocused()) return;
      if (item.content_type === 'sport') {
        reportRowSportsRecordClick(item, location);
        openSportsRecord(navigation, item);
        return;
      }
      countTitleClick(item);
      actionDispatch('UPDATE_MOVIE_TRAILER_BUTTON', false);
      pressHandlers[getRowType(section).opens]();
    });
  };
}
