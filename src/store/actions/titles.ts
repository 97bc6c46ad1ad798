import { creator } from './creator';

// Plans, the open title and the sports pages.

export const currentPlanExpired = creator('CHECK_PLAN_EXPIRY');
export const setAdsStatus = creator('SET_ADS_STATUS');
export const userCurrentCountry = creator('USER_CURRENT_COUNTRY');
export const subscriptionPlanCarsuelData = creator('FETCH_PLANS_DATA_SUCCESS');
export const movieDetailsSuccess = creator('FETCH_MOVIE_DETAIL_SUCCESS');
export const sportDetailsSuccess = creator('FETCH_SPORT_DETAIL_SUCCESS');
export const movieData = creator('INITIATE_FETCH_MOVIE_DATA');
export const movieDataSuccess = creator('FETCH_MOVIE_DATA_SUCCESS');
export const movieDataFailure = creator('FETCH_MOVIE_DATA_FAILURE');
export const getTournamentDetail = creator('GET_TOURNAMENT_DETAIL');
export const getTournamentHighlightData = creator('GET_TOURNAMENT_HIGHLIGHT');
export const failureTournamentHighlight = creator('GET_TOURNAMENT_HIGHLIGHT_FAILURE');
export const getOtherSportTournamentData = creator('GET_OTHER_SPORT_TOURNAMENT');
export const failureOtherSportHighlight = creator('GET_OTHER_SPORT_TOURNAMENT_FAILURE');
export const getOtherTournamentData = creator('GET_OTHER_TOURNAMENT');
export const failureOtherHighlight = creator('GET_OTHER_TOURNAMENT_FAILURE');
export const getSportsDetailClear = creator('GET_SPORTS_DETAIL_CLEAR');
export const getClearMatch = creator('GET_CLEAR_MATCH_DATA');
export const getSportDetailData = creator('GET_SPORTS_DETAIL_DATA');
export const getSportsHighlightData = creator('GET_SPORTS_HIGHLIGHT_DATA');
export const failureSportsHighlight = creator('GET_SPORTS_HIGHLIGHT_FAILURE');
export const getDeepLinkData = creator('GET_DEEP_LINK_DATA');
