import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import type { StoreState } from '@/context-store/types';
import type { OpenedTitleState } from '@/store/reducers/openedTitle';

type SelectTitlesOptions = {
  contextState: StoreState;
  openedTitle: OpenedTitleState;
  section: string;
  isMovie: boolean;
};

type ListDefinition = {
  /** Defaults to the page's name. For lists from Home, the heading is in the page's parameters instead. */
  heading?: string;
  /** Returns the titles loaded into a store by another page. Lists without this function come from the server. */
  selectTitles?(options: SelectTitlesOptions): unknown[] | undefined;
};

const selectSimilarTitles: ListDefinition['selectTitles'] = ({ openedTitle, isMovie }) =>
  (isMovie ? openedTitle.similarMovies : openedTitle.similarShows).data;

/** Keyed by page name. */
const LIST_DEFINITIONS: Record<string, ListDefinition | undefined> = {
  [SCREENS.SIMILAR_TITLES]: { heading: 'Similar Titles' },
  [SCREENS.SIMILAR_SHOWS]: { heading: 'Similar Shows' },
  [SCREENS.SIMILAR_MOVIES]: {
    heading: 'Similar Movies',
    selectTitles: ({ openedTitle }) => openedTitle.similarMovies.data,
  },
  [SCREENS.MOVIES_AND_SHOWS]: {
    heading: 'Movies And Shows',
    selectTitles: ({ contextState }) => contextState.actorDetail.movies.data,
  },
  [SCREENS.POPULAR_FOR]: { selectTitles: ({ contextState }) => contextState.actorDetail.popular_for.data },
  [SCREENS.HOME]: {
    selectTitles: ({ contextState, section }) => contextState.home.widgets.sections[section]?.data,
  },
};

/** Pages without a definition list the titles that are similar to the open title. */
export const getListDefinition = (pageName: string): ListDefinition =>
  LIST_DEFINITIONS[pageName] ?? { selectTitles: selectSimilarTitles };

export const getStoredTitles = (pageName: string, options: SelectTitlesOptions) =>
  getListDefinition(pageName).selectTitles?.(options) as TitleRecord[] | undefined;
