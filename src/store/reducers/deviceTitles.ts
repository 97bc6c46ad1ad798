import type { TitleRecord } from '@/constants/records';
import { createSlice } from '../createSlice';

// The titles that the user has liked or added to the watchlist on this device. No page reads these lists. The ones
// that pages show are in `userData.ts` and the context store.
//
// Unliked titles stay until the user signs out, because no screen dispatches `REMOVE_MOVIE_LIKE`.

type LikedState = { likeorShowMovie: TitleRecord[] };
type WatchlistState = { MovieOrShowWatclist: TitleRecord[] };

const removeTitle = (title: TitleRecord, titles: TitleRecord[]) =>
  titles.filter((other) => other?._id !== title._id);

export const likeMovie = createSlice({ likeorShowMovie: [] } as LikedState, {
  LIKE_MOVIE: (state, title: TitleRecord) => ({ likeorShowMovie: [...state.likeorShowMovie, title] }),
  REMOVE_MOVIE_LIKE: (state, title: TitleRecord) => ({
    likeorShowMovie: removeTitle(title, state.likeorShowMovie),
  }),
  CLEAR_USER_TITLES: () => ({ likeorShowMovie: [] }),
});

export const movieOrShowWatchList = createSlice({ MovieOrShowWatclist: [] } as WatchlistState, {
  ADD_TO_WATCHLIST: (state, title: TitleRecord) => ({
    MovieOrShowWatclist: [...state.MovieOrShowWatclist, title],
  }),
  REMOVE_FROM_WATCHLIST: (state, title: TitleRecord) => ({
    MovieOrShowWatclist: removeTitle(title, state.MovieOrShowWatclist),
  }),
  CLEAR_USER_TITLES: () => ({ MovieOrShowWatclist: [] }),
});
