import { creator } from './creator';
import { requestCreator } from './requestCreator';

// Likes and the watchlist. A request goes to the server first; the other events change the lists of the store alone.

export const likeMovie = requestCreator('INITIATE_LIKE_MOVIE');
export const removeLikeMovie = requestCreator('INITIATE_REMOVE_LIKE_MOVIE');
export const saveLikeMovieData = creator('LIKE_MOVIE');
export const removeLikeMovieData = creator('REMOVE_MOVIE_LIKE');

export const addWatchlistMovie = requestCreator('INITIATE_ADD_TO_WATCHLIST');
export const removeWatchlistMovie = requestCreator('INITIATE_REMOVE_FROM_WATCHLIST_MOVIE');
export const saveWatchListMovieOrShowData = creator('ADD_TO_WATCHLIST');
export const removeWatchListMovieOrShowData = creator('REMOVE_FROM_WATCHLIST');
