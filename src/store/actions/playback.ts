import { creator } from './creator';
import { requestCreator } from './requestCreator';

// What a page asks before and after it plays a title.

export const requestVideoPlayerData = requestCreator('REQUEST_VIDEOPLAYER_DATA');
export const videoPlayerDataSuccess = creator('RECEIVE_VIDEOPLAYER_DATA');
export const requestDocubayData = requestCreator('REQUEST_DOCUBAY_DATA');
export const docubayDataSuccess = creator('RECEIVE_DOCUBAY_DATA');
export const requestMediaProgressData = requestCreator('REQUEST_MEDIAPROGRESS_DATA');
export const mediaProgressDataSuccess = creator('RECEIVE_MEDIAPROGRESS_DATA');

/** Turns an option of one kind of video on or off. */
export const videoSettingAction = creator('UPDATE_VIDEO_SETTINGS');

export const getSimilarMoviesOrShows = requestCreator('INITIATE_FETCH_SIMILAR_MOVIES_OR_SHOWS');
export const similarMoviesOrShowsSuccess = creator('FETCH_SIMILAR_MOVIES_OR_SHOWS_SUCCESS');
export const similarMoviesOrShowsFailure = creator('FETCH_SIMILAR_MOVIES_OR_SHOWS_FAILURE');
