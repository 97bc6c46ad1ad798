/** The ads SDK has its own names for these sizes, which `getAdSize` returns. */
export const AD_SIZES = {
  BANNER: 'BANNER',
  MEDIUM_RECTANGLE: 'MEDIUM_RECTANGLE',
  LARGE_BANNER: 'LARGE_BANNER',
  FULL_BANNER: 'FULL_BANNER',
  LEADERBOARD: 'LEADERBOARD',
  SMART_BANNER: 'SMART_BANNER',
} as const;
