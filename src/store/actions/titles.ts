import { createAction } from './createAction';

export const currentPlanExpired = createAction('CHECK_PLAN_EXPIRY');
export const setAdsStatus = createAction('SET_ADS_STATUS');
export const userCurrentCountry = createAction('USER_CURRENT_COUNTRY');
export const subscriptionPlanCarsuelData = createAction('FETCH_PLANS_DATA_SUCCESS');
export const movieDetailsSuccess = createAction('FETCH_MOVIE_DETAIL_SUCCESS');
export const similarMoviesOrShowsSuccess = createAction('FETCH_SIMILAR_MOVIES_OR_SHOWS_SUCCESS');
export const movieData = createAction('INITIATE_FETCH_MOVIE_DATA');
export const movieDataSuccess = createAction('FETCH_MOVIE_DATA_SUCCESS');
export const movieDataFailure = createAction('FETCH_MOVIE_DATA_FAILURE');
export const getDeepLinkData = createAction('GET_DEEP_LINK_DATA');
