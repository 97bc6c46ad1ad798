import { getLocales } from 'expo-localization';

export const preferredLanguages = (): string[] => getLocales().map((locale) => locale.languageTag);
