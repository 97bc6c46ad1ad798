import { LANGUAGES_CODES } from '@/constants/languageCodes';

/** Returns the code of a language by its English name, such as "hindi", or "" if the name is unknown. */
export const getLanguageCode = (name = 'english'): string => LANGUAGES_CODES[name.toLowerCase()] ?? '';

/** Returns the English name for a language code such as "hi" or "hi-IN", or "" if the code is unknown. */
export function getLanguageName(code = ''): string {
  const baseCode = code.toLowerCase().split('-')[0];
  const name = Object.keys(LANGUAGES_CODES).find((language) => LANGUAGES_CODES[language] === baseCode) ?? '';
  // Some entries combine several names, such as "dutch; flemish". Only the first one is returned.
  return name.charAt(0).toUpperCase() + name.slice(1).split(/[;,]/)[0];
}
