import { getLocales } from 'expo-localization';
import { preferredLanguages } from './preferredLanguages';

/** The phone's own language setting, such as "en-IN". */
export const deviceLocale = (): string => preferredLanguages()[0] ?? 'en';

/** The language of that setting, such as "en". */
export const getLocale = (): string => deviceLocale().split(/[-_]/)[0];

/** The country of the phone's region settings, such as "IN"; "" when none is set. */
export const deviceRegion = (): string => getLocales()[0]?.regionCode ?? '';
