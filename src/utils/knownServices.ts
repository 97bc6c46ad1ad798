import { UI_TEXT } from '@/theme/uiText';

// Special data about individual services. For the services that a plan includes, see src/account/plans/planCoverage.ts.

/** Service names in lower case. */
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

/** The ID of the service that a plan must include to cover live sports. */
export const SPORTS_PARTNER_PROVIDER_ID = '5f456c2aff9ccd034434e6fd';
/** The ID of the service whose trailers need a separate request. */
export const DOCUBAY_PROVIDER_ID = '5f456c2aff9ccd034434e728';

type KnownService = {
  /** The slug in links to the service. */
  slug: string;
  /** The title of the service's page if a link opened it. */
  displayName: string;
  /** The file name of the icon on that page, because links don't include one. */
  iconFile: string;
  /**
   * Set if we recommend the service's own app: the name of the setting with its store URL. The app must also be in
   * `PARTNER_APPS` in `app.config.ts`, so that phones reveal whether it's installed.
   */
  storeUrlSetting?: 'ZEE5_STORE_URL' | 'SONYLIV_STORE_URL' | 'SUN_NXT_STORE_URL';
  /** A restriction on plans that include the service. */
  footnote?: string;
};

const KNOWN_SERVICES_BY_NAME: Record<string, KnownService> = {
  [SUBSCRIPTION_OTTS.SONY_LIV]: {
    slug: 'sonyliv',
    displayName: 'Sony',
    iconFile: 'sonylivicon-52.jpg',
    storeUrlSetting: 'SONYLIV_STORE_URL',
  },
  [SUBSCRIPTION_OTTS.ZEE5]: {
    slug: 'zee5',
    displayName: 'Zee',
    iconFile: 'zee5icon-749.jpg',
    storeUrlSetting: 'ZEE5_STORE_URL',
    footnote: UI_TEXT.zee5Text,
  },
  [SUBSCRIPTION_OTTS.SUN_NXT]: {
    slug: 'sun-nxt',
    displayName: 'Sun NXT',
    iconFile: 'sunnxticon-577.jpg',
    storeUrlSetting: 'SUN_NXT_STORE_URL',
  },
  [SUBSCRIPTION_OTTS.SHEMAROOME]: {
    slug: 'shemaroome',
    displayName: 'ShemarooMe',
    iconFile: 'shemarooicon-762.jpg',
    footnote: UI_TEXT.shemarooMeNotIncludedGujarati,
  },
  [SUBSCRIPTION_OTTS.DOCUBAY]: { slug: 'docubay', displayName: 'DocuBay', iconFile: 'docubayicon-553.jpg' },
  [SUBSCRIPTION_OTTS.LIONSGATE]: {
    slug: 'lionsgate-play',
    displayName: 'LIONSGATE PLAY',
    iconFile: 'lionsgateicon-346.jpg',
  },
  [SUBSCRIPTION_OTTS.CURIOSITY]: {
    slug: 'curiosity-stream',
    displayName: 'Curiosity Stream',
    iconFile: 'curiositystreamicon-772.jpg',
  },
  [SUBSCRIPTION_OTTS.SHORTS_TV]: {
    slug: 'shortstv',
    displayName: 'ShortsTV',
    iconFile: 'shortstvicon-827.png',
  },
  [SUBSCRIPTION_OTTS.DUST]: { slug: 'dust', displayName: 'DUST', iconFile: 'dusticon-523.jpg' },
  [SUBSCRIPTION_OTTS.FUSE]: { slug: 'fuse', displayName: 'FUSE+', iconFile: 'fuseicon-128.jpg' },
  [SUBSCRIPTION_OTTS.HALLMARK]: {
    slug: 'hallmark-movies-now',
    displayName: 'Hallmark Movies Now',
    iconFile: 'hallmarkmoviesnowicon-490.jpg',
  },
  [SUBSCRIPTION_OTTS.TASTEMADE]: {
    slug: 'tastemade',
    displayName: 'Tastemade+',
    iconFile: 'tastemadeicon-931.jpg',
  },
};
const ALL_KNOWN_SERVICES = Object.values(KNOWN_SERVICES_BY_NAME);

/**
 * Finds a service by its name, or by its `displayName` if a link opened its page. Returns undefined for most services,
 * because they need no special handling.
 */
export function findKnownService(name = ''): KnownService | undefined {
  const key = name.toLowerCase();
  return Object.hasOwn(KNOWN_SERVICES_BY_NAME, key)
    ? KNOWN_SERVICES_BY_NAME[key]
    : ALL_KNOWN_SERVICES.find(({ displayName }) => displayName.toLowerCase() === key);
}

const formatSlug = (slug: string) =>
  slug.replaceAll('-', ' ').replace(/\b\w/g, (letter) => letter.toUpperCase());

/** Returns the name of a service for its slug in a link, such as "sun-nxt". Links without a slug open Tastemade+. */
export const getServiceNameFromSlug = (slug: string): string =>
  ALL_KNOWN_SERVICES.find((service) => slug.includes(service.slug))?.displayName ??
  (formatSlug(slug) || 'Tastemade+');
