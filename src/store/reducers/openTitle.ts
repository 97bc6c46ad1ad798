import type { EpisodeRecord, TitleRecord } from '@/constants/records';
import { slice } from '../slice';

type Titles = {
  loading: boolean;
  data: TitleRecord[];
  actualData: TitleRecord[];
  filteredData: TitleRecord[];
};
type Loaded<Entry> = { loading: boolean; data: Entry[]; actualData?: Entry[] };
type Wrapped = { data?: unknown };

/** The title whose page is in front. Note the nesting: it's at `data.data`. */
type OpenTitle = {
  loading?: boolean;
  data: { data?: TitleRecord } & Record<string, unknown>;
  actualData?: { data?: TitleRecord };
  similarMoviesOrShows?: Titles;
  similarMovies?: Titles;
  similarShows?: Titles;
  episodes?: { data: EpisodeRecord[]; filteredData: EpisodeRecord[]; applyFilter: boolean };
  photos?: Loaded<unknown>;
  crew?: Loaded<unknown>;
  casts?: Loaded<unknown>;
};
type State = { movieOrShowDetail: OpenTitle };

const noTitles: Titles = { loading: false, data: [], actualData: [], filteredData: [] };
const noEpisodes = { data: [], filteredData: [], applyFilter: false };
const waiting = { loading: true, data: [], actualData: [] };
const idle = { loading: false, data: [] };

const initialState: OpenTitle = {
  loading: true,
  data: {},
  similarMoviesOrShows: noTitles,
  similarShows: { ...noTitles, loading: true },
  episodes: noEpisodes,
  photos: { loading: true, data: [] },
  crew: waiting,
  casts: waiting,
};

const requested: OpenTitle = {
  loading: true,
  data: {},
  similarMovies: noTitles,
  similarShows: noTitles,
  episodes: noEpisodes,
  photos: idle,
  crew: idle,
  casts: idle,
};

/** Stores a record twice: the same object that was sent, which carries its page's marks, and a copy. */
const copiesOf = (record: unknown) => ({
  data: { data: (record ?? {}) as TitleRecord },
  actualData: { data: { ...(record as TitleRecord) } },
});

type TitleAnswer = TitleRecord | (Wrapped & { shows?: TitleRecord[] });

const storeTitle = ({ movieOrShowDetail }: State, answer: TitleAnswer): State => {
  const { data, shows } = answer as Wrapped & { shows?: TitleRecord[] };
  return { movieOrShowDetail: { ...movieOrShowDetail, ...copiesOf(shows ? shows[0] : (data ?? answer)) } };
};
const empty = (): State => ({ movieOrShowDetail: { data: {} } });

const changeSimilar = ({ movieOrShowDetail }: State, changes: Partial<Titles>): State => ({
  movieOrShowDetail: {
    ...movieOrShowDetail,
    similarMoviesOrShows: { ...noTitles, ...movieOrShowDetail.similarMoviesOrShows, ...changes },
  },
});

export const movieOrShowDetails = slice({ movieOrShowDetail: initialState } as State, {
  INITIATE_FETCH_MOVIE_DETAIL: () => ({ movieOrShowDetail: requested }),
  INITIATE_FETCH_SHOW_DETAIL: (_state, params: Record<string, unknown>) => ({
    movieOrShowDetail: { data: params },
  }),
  FETCH_MOVIE_DETAIL_SUCCESS: storeTitle,
  FETCH_SHOW_DETAIL_SUCCESS: storeTitle,
  FETCH_SPORT_DETAIL_SUCCESS: storeTitle,
  FETCH_MOVIE_DETAIL_FAILURE: empty,
  FETCH_SHOW_DETAIL_FAILURE: empty,

  INITIATE_FETCH_SIMILAR_MOVIES_OR_SHOWS: (state) => changeSimilar(state, { ...noTitles, loading: true }),
  FETCH_SIMILAR_MOVIES_OR_SHOWS_SUCCESS: (state, titles: TitleRecord[]) =>
    changeSimilar(state, { data: titles, actualData: titles, loading: false }),
  FETCH_SIMILAR_MOVIES_OR_SHOWS_FAILURE: (state) =>
    changeSimilar(state, { data: [], actualData: [], loading: false }),
});

type PlayerAnswers = Record<'videoPlayerData' | 'docubayData' | 'mediaProgressData', Wrapped>;

const clear = (key: keyof PlayerAnswers) => (state: PlayerAnswers) => ({ ...state, [key]: { data: {} } });
const storeAnswer = (key: keyof PlayerAnswers) => (state: PlayerAnswers, answer: Wrapped) => ({
  ...state,
  [key]: { ...state[key], ...copiesOf(answer.data ?? answer) },
});

/** The latest responses about playing a title. */
export const videoPlayerDetailsReducer = slice(
  {
    videoPlayerData: { data: {} },
    docubayData: { data: {} },
    mediaProgressData: { data: {} },
  } as PlayerAnswers,
  {
    REQUEST_VIDEOPLAYER_DATA: clear('videoPlayerData'),
    RECEIVE_VIDEOPLAYER_DATA: storeAnswer('videoPlayerData'),
    REQUEST_DOCUBAY_DATA: clear('docubayData'),
    RECEIVE_DOCUBAY_DATA: storeAnswer('docubayData'),
    REQUEST_MEDIAPROGRESS_DATA: clear('mediaProgressData'),
    RECEIVE_MEDIAPROGRESS_DATA: storeAnswer('mediaProgressData'),
  },
);
