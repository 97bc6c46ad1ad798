import { creator } from './creator';

// Plans, the open title and the sports pages.

export const currentPlanExpired = creator('CHECK_PLAN_EXPIRY');
export const setAdsStatus = creator('SET_ADS_STATUS');
export const userCurrentCountry = creator('USER_CURRENT_COUNTRY');
export const subscriptionPlanCarsuelData = creator('FETCH_PLANS_DATA_SUCCESS');
export const movieDetailsSuccess = creator('FETCH_MOVIE_DETAIL_SUCCESS');
export const similarMoviesOrShowsSuccess = creator('FETCH_SIMILAR_MOVIES_OR_SHOWS_SUCCESS');
export const movieData = creator('INITIATE_FETCH_MOVIE_DATA');
export const movieDataSuccess = creator('FETCH_MOVIE_DATA_SUCCESS');
export const movieDataFailure = creator('FETCH_MOVIE_DATA_FAILURE');
export const getDeepLinkData = creator('GET_DEEP_LINK_DATA');
