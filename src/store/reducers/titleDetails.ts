import type { EpisodeRecord, TitleRecord } from '@/constants/records';
import { createSlice } from '../createSlice';

type TitleList = {
  loading: boolean;
  data: TitleRecord[];
  actualData: TitleRecord[];
  filteredData: TitleRecord[];
};
type Loadable<Entry> = { loading: boolean; data: Entry[]; actualData?: Entry[] };
type WrappedData = { data?: unknown };

/** The title whose page is open. Note the nesting: its record is at `data.data`. */
type TitleDetailsState = {
  loading?: boolean;
  data: { data?: TitleRecord } & Record<string, unknown>;
  actualData?: { data?: TitleRecord };
  similarMoviesOrShows?: TitleList;
  similarMovies?: TitleList;
  similarShows?: TitleList;
  episodes?: { data: EpisodeRecord[]; filteredData: EpisodeRecord[]; applyFilter: boolean };
  photos?: Loadable<unknown>;
  crew?: Loadable<unknown>;
  casts?: Loadable<unknown>;
};
type State = { movieOrShowDetail: TitleDetailsState };

const noTitles: TitleList = { loading: false, data: [], actualData: [], filteredData: [] };
const noEpisodes = { data: [], filteredData: [], applyFilter: false };
const loadingList = { loading: true, data: [], actualData: [] };
const emptyList = { loading: false, data: [] };

const initialState: TitleDetailsState = {
  loading: true,
  data: {},
  similarMoviesOrShows: noTitles,
  similarShows: { ...noTitles, loading: true },
  episodes: noEpisodes,
  photos: { loading: true, data: [] },
  crew: loadingList,
  casts: loadingList,
};

const loadingTitle: TitleDetailsState = {
  loading: true,
  data: {},
  similarMovies: noTitles,
  similarShows: noTitles,
  episodes: noEpisodes,
  photos: emptyList,
  crew: emptyList,
  casts: emptyList,
};

/** `data` holds the record itself, so that the page sees when its flags change. */
const createDataFields = (record: unknown) => ({
  data: { data: (record ?? {}) as TitleRecord },
  actualData: { data: { ...(record as TitleRecord) } },
});

type TitleResponse = TitleRecord | (WrappedData & { shows?: TitleRecord[] });

const storeTitle = ({ movieOrShowDetail }: State, response: TitleResponse): State => {
  const { data, shows } = response as WrappedData & { shows?: TitleRecord[] };
  return {
    movieOrShowDetail: { ...movieOrShowDetail, ...createDataFields(shows ? shows[0] : (data ?? response)) },
  };
};
const clearTitle = (): State => ({ movieOrShowDetail: { data: {} } });

const updateSimilarTitles = ({ movieOrShowDetail }: State, changes: Partial<TitleList>): State => ({
  movieOrShowDetail: {
    ...movieOrShowDetail,
    similarMoviesOrShows: { ...noTitles, ...movieOrShowDetail.similarMoviesOrShows, ...changes },
  },
});

export const movieOrShowDetails = createSlice({ movieOrShowDetail: initialState } as State, {
  INITIATE_FETCH_MOVIE_DETAIL: () => ({ movieOrShowDetail: loadingTitle }),
  /** Until the response arrives, `data` holds the parameters of the request. */
  INITIATE_FETCH_SHOW_DETAIL: (_state, params: Record<string, unknown>) => ({
    movieOrShowDetail: { data: params },
  }),
  FETCH_MOVIE_DETAIL_SUCCESS: storeTitle,
  FETCH_SHOW_DETAIL_SUCCESS: storeTitle,
  FETCH_SPORT_DETAIL_SUCCESS: storeTitle,
  FETCH_MOVIE_DETAIL_FAILURE: clearTitle,
  FETCH_SHOW_DETAIL_FAILURE: clearTitle,

  INITIATE_FETCH_SIMILAR_MOVIES_OR_SHOWS: (state) =>
    updateSimilarTitles(state, { ...noTitles, loading: true }),
  FETCH_SIMILAR_MOVIES_OR_SHOWS_SUCCESS: (state, titles: TitleRecord[]) =>
    updateSimilarTitles(state, { data: titles, actualData: titles, loading: false }),
  FETCH_SIMILAR_MOVIES_OR_SHOWS_FAILURE: (state) =>
    updateSimilarTitles(state, { data: [], actualData: [], loading: false }),
});

type PlayerResponses = Record<'videoPlayerData' | 'docubayData' | 'mediaProgressData', WrappedData>;

const clearResponse = (key: keyof PlayerResponses) => (state: PlayerResponses) => ({
  ...state,
  [key]: { data: {} },
});
const storeResponse = (key: keyof PlayerResponses) => (state: PlayerResponses, response: WrappedData) => ({
  ...state,
  [key]: { ...state[key], ...createDataFields(response.data ?? response) },
});

/** The latest responses to the requests for a title's stream, trailer and watch progress. */
export const videoPlayerDetailsReducer = createSlice(
  {
    videoPlayerData: { data: {} },
    docubayData: { data: {} },
    mediaProgressData: { data: {} },
  } as PlayerResponses,
  {
    REQUEST_VIDEOPLAYER_DATA: clearResponse('videoPlayerData'),
    RECEIVE_VIDEOPLAYER_DATA: storeResponse('videoPlayerData'),
    REQUEST_DOCUBAY_DATA: clearResponse('docubayData'),
    RECEIVE_DOCUBAY_DATA: storeResponse('docubayData'),
    REQUEST_MEDIAPROGRESS_DATA: clearResponse('mediaProgressData'),
    RECEIVE_MEDIAPROGRESS_DATA: storeResponse('mediaProgressData'),
  },
);
