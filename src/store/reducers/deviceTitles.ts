import type { TitleRecord } from '@/constants/records';
import { slice } from '../slice';

// Logs of the titles liked and saved on this device, until a sign-out. A title appears as often as it was added.

type Liked = { likeorShowMovie: TitleRecord[] };
type Saved = { MovieOrShowWatclist: TitleRecord[] };

const without = (title: TitleRecord, titles: TitleRecord[]) =>
  titles.filter((other) => other?._id !== title._id);

export const likeMovie = slice({ likeorShowMovie: [] } as Liked, {
  LIKE_MOVIE: (state, title: TitleRecord) => ({ likeorShowMovie: [...state.likeorShowMovie, title] }),
  REMOVE_MOVIE_LIKE: (state, title: TitleRecord) => ({
    likeorShowMovie: without(title, state.likeorShowMovie),
  }),
  CLEAR_USER_TITLES: () => ({ likeorShowMovie: [] }),
});

export const movieOrShowWatchList = slice({ MovieOrShowWatclist: [] } as Saved, {
  ADD_TO_WATCHLIST: (state, title: TitleRecord) => ({
    MovieOrShowWatclist: [...state.MovieOrShowWatclist, title],
  }),
  REMOVE_FROM_WATCHLIST: (state, title: TitleRecord) => ({
    MovieOrShowWatclist: without(title, state.MovieOrShowWatclist),
  }),
  CLEAR_USER_TITLES: () => ({ MovieOrShowWatclist: [] }),
});
