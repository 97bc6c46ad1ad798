import type { RootState } from './rootReducers';

export const getUserData = (state: RootState) => state.userDataReducer.userData;
export const getOnboardingData = (state: RootState) => state.onBoardingReducer;
export const getSync = (state: RootState) => state.syncReducer.sync;

/** The slice of the open title: `data`, `similarMoviesOrShows`, `episodes` ... It stays the same object until it changes. */
export const getActiveMovieOrShowDetails = (state: RootState) => state.movieOrShowDetails.movieOrShowDetail;
export const likeMovieSelector = (state: RootState) => state.likeMovie.likeorShowMovie;
export const addToWatchListMovieOrShowSelector = (state: RootState) =>
  state.movieOrShowWatchList.MovieOrShowWatclist;
