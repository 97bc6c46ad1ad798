import { LANGUAGES_CODES } from '@/constants/languageCodes';

/** The two-letter code of a language by its English name, "" when the name is unknown. */
export const getLanguageCode = (name = 'english'): string => LANGUAGES_CODES[name.toLowerCase()] ?? '';

/** The English name of a language by its code, as in "hi" or "hi-IN"; "" when the code is unknown. */
export function getLanguageName(code = ''): string {
  const short = code.toLowerCase().split('-')[0];
  const name = Object.keys(LANGUAGES_CODES).find((known) => LANGUAGES_CODES[known] === short) ?? '';
  return name.charAt(0).toUpperCase() + name.slice(1).split(/[;,]/)[0];
}
