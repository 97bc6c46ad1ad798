import type { TitleRecord } from '@/constants/records';
import { SCREENS } from '@/constants/screens';
import type { StoreState } from '@/context-store/types';
import type { SubpagesTitle } from '@/store/reducers/openTitleSubpages';

type TitleStores = { context: StoreState; openTitle: SubpagesTitle; section: string; isMovie: boolean };

type SimilarList = {
  /** Defaults to the page's name. */
  heading?: string;
  /** Returns the titles that another page has left in a store. Undefined if they come from the server. */
  stored?(from: TitleStores): unknown[] | undefined;
};

const getStoredSimilarTitles: SimilarList['stored'] = ({ openTitle, isMovie }) =>
  (isMovie ? openTitle.similarMovies : openTitle.similarShows).data;

/** Keyed by page name. */
const LISTS: Record<string, SimilarList | undefined> = {
  [SCREENS.SIMILAR_TITLES]: { heading: 'Similar Titles' },
  [SCREENS.SIMILAR_SHOWS]: { heading: 'Similar Shows' },
  [SCREENS.SIMILAR_MOVIES]: {
    heading: 'Similar Movies',
    stored: ({ openTitle }) => openTitle.similarMovies.data,
  },
  [SCREENS.MOVIES_AND_SHOWS]: {
    heading: 'Movies And Shows',
    stored: ({ context }) => context.actorDetail.movies.data,
  },
  [SCREENS.POPULAR_FOR]: { stored: ({ context }) => context.actorDetail.popular_for.data },
  [SCREENS.HOME]: { stored: ({ context, section }) => context.home.widgets.sections[section]?.data },
};

export const getSimilarList = (pageName: string): SimilarList =>
  LISTS[pageName] ?? { stored: getStoredSimilarTitles };

export const getStoredTitles = (pageName: string, from: TitleStores) =>
  getSimilarList(pageName).stored?.(from) as TitleRecord[] | undefined;
