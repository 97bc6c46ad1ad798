import { getLocales } from 'expo-localization';
import { preferredLanguages } from './preferredLanguages';

/** Returns the phone's language setting, such as "en-IN". */
export const getDeviceLanguageTag = (): string => preferredLanguages()[0] ?? 'en';

/** Returns the phone's language without the region, such as "en". */
export const getLocale = (): string => getDeviceLanguageTag().split(/[-_]/)[0];

/** Returns the country in the phone's region settings, such as "IN", or "" if there is none. */
export const getDeviceRegion = (): string => getLocales()[0]?.regionCode ?? '';
