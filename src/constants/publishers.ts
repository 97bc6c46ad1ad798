/** Names to show, and to compare with the publisher of an article. */
export const CONTENT_PUBLISHERS = {
  STRIMZO: 'Strimzo',
  MASALA_REEL: 'Masala Reel',
  DAILY_QUILL: 'Daily Quill',
  KOLVAR_EXPRESS: 'Kolvar Express',
  SCREEN_ALMANAC: 'Screen Almanac',
} as const;

/** Codes by which the news requests filter. */
export const CONTENT_PUBLISHERS_CODE = {
  STRIMZO: 'OTT',
  MASALA_REEL: 'MR',
  DAILY_QUILL: 'DQ',
  KOLVAR_EXPRESS: 'KX',
  SCREEN_ALMANAC: 'SA',
} as const;

/** Names as articles carry them in their source. */
export const CONTENT_PUBLISHERS_NAMES = {
  STRIMZO: 'Strimzo',
  MASALA_REEL: 'Masalareel',
  DAILY_QUILL: 'DailyQuill',
  KOLVAR_EXPRESS: 'Kolvar Express',
  SCREEN_ALMANAC: 'Screen Almanac',
} as const;
