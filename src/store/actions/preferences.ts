import { createAction } from './createAction';

export const setLanguageOnboardingType = createAction('SET_LANGUAGE_ONBOARDING_TYPE');
export const setGenresOnboardingType = createAction('SET_GENRES_ONBOARDING_TYPE');
export const setLanguagesFromRecommendation = createAction('SET_LANGUAGE_FROM_RECOMMENDATION');
export const setGenresFromRecommendation = createAction('SET_GENRES_FROM_RECOMMENDATION');

/** Toggles an autoplay option for one kind of video. */
export const videoSettingAction = createAction('UPDATE_VIDEO_SETTINGS');
