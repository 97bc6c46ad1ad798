/** Names to display. `STRIMZO` also identifies our own articles. */
export const CONTENT_PUBLISHERS = {
  STRIMZO: 'Strimzo',
  MASALA_REEL: 'Masala Reel',
  DAILY_QUILL: 'Daily Quill',
  KOLVAR_EXPRESS: 'Kolvar Express',
  SCREEN_ALMANAC: 'Screen Almanac',
} as const;

/** The server's codes for the publishers, for example to filter news. */
export const CONTENT_PUBLISHERS_CODE = {
  STRIMZO: 'OTT',
  MASALA_REEL: 'MR',
  DAILY_QUILL: 'DQ',
  KOLVAR_EXPRESS: 'KX',
  SCREEN_ALMANAC: 'SA',
} as const;

/** Names as spelled in the `source` of articles. */
export const CONTENT_PUBLISHERS_NAMES = {
  STRIMZO: 'Strimzo',
  MASALA_REEL: 'Masalareel',
  DAILY_QUILL: 'DailyQuill',
  KOLVAR_EXPRESS: 'Kolvar Express',
  SCREEN_ALMANAC: 'Screen Almanac',
} as const;
