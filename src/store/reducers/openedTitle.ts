import type { EpisodeRecord, TitleRecord } from '@/constants/records';
import { compareAirDays } from '@/utils/title/episodeOrder';
import { createSlice } from '../createSlice';

type SimilarTitles = { loading: boolean; data: TitleRecord[]; filteredData: TitleRecord[] };
export type OpenedTitleState = {
  loading: boolean;
  data: TitleRecord;
  similarMovies: SimilarTitles;
  similarShows: SimilarTitles;
  episodes: { data: EpisodeRecord[]; filteredData: EpisodeRecord[]; applyFilter: boolean };
  photos: { loading: boolean; data: unknown[] };
  crew: { loading: boolean; data: unknown[] };
  casts: { loading: boolean; data: unknown[] };
};
type State = { movieOrShowData: OpenedTitleState };

const noTitles: SimilarTitles = { loading: false, data: [], filteredData: [] };
const emptyList = { loading: false, data: [] };
const initialState: OpenedTitleState = {
  loading: true,
  data: {},
  similarMovies: noTitles,
  similarShows: noTitles,
  episodes: { data: [], filteredData: [], applyFilter: false },
  photos: emptyList,
  crew: emptyList,
  casts: emptyList,
};

const withTitleChanges = ({ movieOrShowData }: State, changes: Partial<OpenedTitleState>): State => ({
  movieOrShowData: { ...movieOrShowData, ...changes },
});

const startLoading = (key: 'similarMovies' | 'similarShows') => (state: State) =>
  withTitleChanges(state, { [key]: { ...noTitles, loading: true } });
const setTitles = (key: 'similarMovies' | 'similarShows') => (state: State, data: TitleRecord[]) =>
  withTitleChanges(state, { [key]: { ...state.movieOrShowData[key], loading: false, data } });
const clearTitles = (key: 'similarMovies' | 'similarShows') => (state: State) => setTitles(key)(state, []);

/** The open title, for the pages that it leads to: photos, episodes and similar titles. */
export const movieOrShowReducer = createSlice({ movieOrShowData: initialState } as State, {
  INITIATE_FETCH_MOVIE_DATA: () => ({ movieOrShowData: initialState }),
  FETCH_MOVIE_DATA_SUCCESS: (state, { data, isMovie }: { data: TitleRecord; isMovie?: boolean }) =>
    withTitleChanges(state, {
      loading: false,
      data,
      ...(isMovie !== true && {
        // Sort in place, because the page that dispatched the title renders the same array.
        episodes: { ...state.movieOrShowData.episodes, data: (data.episodes ?? []).sort(compareAirDays) },
      }),
    }),
  FETCH_MOVIE_DATA_FAILURE: (state) => withTitleChanges(state, { loading: false }),

  INITIATE_FETCH_SIMILAR_MOVIES_DATA: startLoading('similarMovies'),
  FETCH_SIMILAR_MOVIES_DATA_SUCCESS: setTitles('similarMovies'),
  FETCH_SIMILAR_MOVIES_DATA_FAILURE: clearTitles('similarMovies'),
  INITIATE_FETCH_SIMILAR_SHOWS_DATA: startLoading('similarShows'),
  FETCH_SIMILAR_SHOWS_DATA_SUCCESS: setTitles('similarShows'),
  FETCH_SIMILAR_SHOWS_DATA_FAILURE: clearTitles('similarShows'),
});
