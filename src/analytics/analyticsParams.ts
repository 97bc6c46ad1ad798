import type {
  GenreRecord,
  LanguageRecord,
  PersonRecord,
  CatalogueServiceRecord,
  TitleRecord,
} from '@/constants/records';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { commaSeparatedValues } from '@/utils/values';
import { analyticsTracker } from './analyticsTracker';

/** `userId` is "" for guests. */
export const getContextParamsForREAnalytics = (userId: string) => ({
  unique_id: deviceInfo.uniqueId(),
  device_id: deviceInfo.uniqueId(),
  user_id: userId,
  platform: platformName(),
  device_type: deviceInfo.deviceType(),
  model: deviceInfo.model(),
  version: deviceInfo.osVersion(),
  brand: deviceInfo.brand(),
});

export const getUserType = (isSignedIn: boolean) => (isSignedIn ? 'logged in' : 'guest');

export const getPreferredLanguages = (list?: LanguageRecord[]) => commaSeparatedValues(list, 'language');
const getPreferredProviders = (list?: CatalogueServiceRecord[]) => commaSeparatedValues(list, '_id');
export const getPreferredGenres = (list?: GenreRecord[]) => commaSeparatedValues(list, '_id');
const getFavouriteCast = (list?: PersonRecord[]) => commaSeparatedValues(list, '_id');
const getFavouriteCrew = (list?: PersonRecord[]) => commaSeparatedValues(list, '_id');

type Preferences = {
  languages: { selectedLanguages?: LanguageRecord[] };
  ottProviders: { selectedProviders?: CatalogueServiceRecord[] };
  onboardGenres: { selectedGenres?: GenreRecord[] };
  onboardCasts: { selectedCasts?: PersonRecord[] };
  onboardCrews: { selectedCrews?: PersonRecord[] };
};

export const getPreferenceDetails = (preferences: Preferences) => ({
  preferred_providers: getPreferredProviders(preferences.ottProviders.selectedProviders),
  preferred_languages: getPreferredLanguages(preferences.languages.selectedLanguages),
  preferred_genres: getPreferredGenres(preferences.onboardGenres.selectedGenres),
  favourite_casts: getFavouriteCast(preferences.onboardCasts.selectedCasts),
  favourite_crews: getFavouriteCrew(preferences.onboardCrews.selectedCrews),
});

export const getPreferredProvidersByName = (list?: CatalogueServiceRecord[]) =>
  commaSeparatedValues(list?.slice(0, 5), 'provider');
export const getPreferredLanguagesByName = (list?: LanguageRecord[]) =>
  commaSeparatedValues(list?.slice(0, 5), 'language');

/** The title's language and ID, such as "Hindi_123". */
export const getFormattedMovieId = (title: TitleRecord) =>
  `${title.primary_language ? title.primary_language.name : 'English'}_${title.id || title._id || ''}`;

/** Reports an error, usually after a tap on "Try Again". `errorKey` names what failed, such as "homeerror". */
export function trackErrorEvent(errorKey: string, title: string, message: string): void {
  const deviceName = deviceInfo.deviceName();
  if (!deviceName) return;
  analyticsTracker.track('error_retry_click', {
    eventAction: errorKey,
    eventLabel: `/${title}/${message}`,
    eventValue: `/${deviceName}/${deviceInfo.osVersion()}`,
  });
}

/** Reports a tap on a `TryAgainButton`, or a recommendation list that failed to load. */
export const reportErrorOrRetry = (errorKey: string, message = ''): void =>
  trackErrorEvent(errorKey, 'Oops ! Something went wrong', message);
