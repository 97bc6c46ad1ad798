/** Services that come with our plans, compared with the lower-cased name of a provider. */
export const SUBSCRIPTION_OTTS = {
  LIONSGATE: 'lionsgate play',
  SHEMAROOME: 'shemaroome',
  FUSE: 'fuse+',
  SHORTS_TV: 'shortstv',
  DOCUBAY: 'docubay',
  CURIOSITY: 'curiosity stream',
  ZEE5: 'zee5',
  SONY_LIV: 'sonyliv',
  SUN_NXT: 'sun nxt',
  DUST: 'dust',
  HALLMARK: 'hallmark movies now',
  TASTEMADE: 'tastemade+',
} as const;
