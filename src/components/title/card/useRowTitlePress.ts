import { useRoute } from '@react-navigation/native';
import { countTitleClick } from '@/account/engagementCounter';
import type { RankingRow, TitleRecord } from '@/constants/records';
import { actionDispatch } from '@/context-store/contextStore';
import * as smartlook from '@/platform/measuring/smartlook';
import { useAppNavigation } from '@/utils/appNavigation';
import { getTitleDetailParams } from '@/utils/title/titleDetailParams';
import { titleId } from '@/utils/title/titleFacts';
import { isFreeOnYouTube } from '@/utils/title/showings';
import { openSport } from '../openSport';
import {
  reportSportClick,
  reportTitleClick,
  reportWatchWidget,
  reportWidgetClick,
  type RowLocation,
} from './rowTitleEvents';
import { trailerPlaylist } from '../trailer/trailerPlaylist';
import { rowSection } from './rowSections';

type RowCard = {
  item: TitleRecord;
  allData: TitleRecord[];
  /** The server's whole list of trailers, of which a row shows only the first few. */
  allTrailerRows: RankingRow[];
  section: string;
  widgetName: string;
  pageName: string;
  fromSeeAll: boolean;
};

/**
 * Returns the press handler of a row's card. It reports events, and opens the page that suits the title and its row.
 */
export function useRowTitlePress({ item, allData, allTrailerRows, section, ...card }: RowCard): () => void {
  const navigation = useAppNavigation();
  const { name: routeName } = useRoute();
  const place: RowLocation = { ...card, routeName };
  const { pageName, widgetName } = card;

  const leaveFor = (route: 'Trailer' | 'IntermediateScreen' | 'MovieDetail', params: object) => {
    smartlook.navigation('HomeScreen', 'exit');
    navigation.push(route, { ...params });
  };
  const detailParams = (source: string) => ({
    ...getTitleDetailParams(item, source),
    showOnlyMovieButton: isFreeOnYouTube(item),
    sourceWidget: widgetName,
    keywordSearched: '',
    section,
  });

  const playTrailer = () => {
    reportWatchWidget(item, place);
    if (!item.videos_trailers?.length) return;
    leaveFor('Trailer', {
      movieId: titleId(item),
      pageName,
      contentType: item.content_type,
      allData,
      newData: allTrailerRows,
      ...trailerPlaylist(item, allTrailerRows, allData),
    });
  };

  const openQuickView = () => {
    reportWatchWidget(item, place);
    reportTitleClick(item, place);
    const { id, seoKey, contentType, name } = getTitleDetailParams(item, pageName);
    leaveFor('IntermediateScreen', {
      ...{ id, seoKey, contentType, name, section },
      source: pageName,
      sourceWidget: widgetName,
      keywordSearched: '',
      watchlistMovieShow: true,
      clickedData: item,
      showOnlyMovieButton: !item.videos_trailers?.length,
    });
  };

  const openShortFilm = () => {
    reportWatchWidget(item, place);
    reportTitleClick(item, place);
    leaveFor('MovieDetail', {
      ...detailParams('shortFilms'),
      watchlistMovieShow: true,
      clickedData: item,
    });
  };

  const openDetails = () => {
    if (!titleId(item)) return;
    reportTitleClick(item, place);
    reportWidgetClick(item, widgetName);
    leaveFor('MovieDetail', detailParams(pageName));
  };

  const ways = {
    details: openDetails,
    trailer: playTrailer,
    quickView: openQuickView,
    shortFilm: openShortFilm,
  };

  return () => {
    // Let the card show its pressed state first.
    requestAnimationFrame(() => {
      if (!navigation.isFocused()) return;
      if (item.content_type === 'sport') {
        reportSportClick(item, place);
        openSport(navigation, item);
        return;
      }
      countTitleClick(item);
      actionDispatch('UPDATE_MOVIE_TRAILER_BUTTON', false);
      ways[rowSection(section).opens]();
    });
  };
}
