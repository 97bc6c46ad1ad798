import { creator } from './creator';

export const setLanguageOnboardingType = creator('SET_LANGUAGE_ONBOARDING_TYPE');
export const setGenresOnboardingType = creator('SET_GENRES_ONBOARDING_TYPE');
export const setLanguagesFromRecommendation = creator('SET_LANGUAGE_FROM_RECOMMENDATION');
export const setGenresFromRecommendation = creator('SET_GENRES_FROM_RECOMMENDATION');

/** Toggles an autoplay option for one kind of video. */
export const videoSettingAction = creator('UPDATE_VIDEO_SETTINGS');
