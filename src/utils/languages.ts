import { LANGUAGES_CODES } from '@/constants/languageCodes';

/** The two-letter code of a language by its English name, "" when the name is unknown. */
export const getLanguageCode = (name = 'english'): string => LANGUAGES_CODES[name.toLowerCase()] ?? '';
