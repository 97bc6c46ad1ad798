/** The keys of records on the device. Each is named after the part of the context store that it restores. */
export const STORAGE_KEYS = {
  APP_STATE_LANGUAGES: 'languages',
  APP_STATE_OTT_PROVIDERS: 'ottProviders',
  APP_STATE_ONBOARDCASTS: 'onboardCasts',
  APP_STATE_ONBOARDCREWS: 'onboardCrews',
  APP_STATE_ONBOARDGENRES: 'onboardGenres',
  APP_STATE_USER_PROFILE: 'userProfile',
  APP_STATE_WATCHLIST: 'watchlist',
  APP_STATE_NOTIFICATIONS: 'notifications',
  APP_STATE_VIDEO_NOTIFICATIONS: 'videoNotifications',
  APP_STATE_SEARCH_RESULTS: 'searchResults',
  APP_STATE_RECONSOLE: 'recommendationsSettings',
  APP_STATE_ONBOARD_USER: 'onboardUser',
  APP_STATE_ONBOARDINGMOVIES: 'onboardingMovies',
  APP_STATE_CHOICE_NOTES: 'choiceNotes',
  // Reserved, but unused: Home and the ads have other keys.
  APP_STATE_HOME: 'home',
  APP_STATE_ADS_DATA: 'adsData',
} as const;

export const HAS_ONBOARDED_STORAGE_KEY = 'HAS_ONBOARDED';
export const HAS_NON_ONBOARDED_USER_STORAGE_KEY = 'HAS_NON_ONBOARDED_STORAGE_KEY';
