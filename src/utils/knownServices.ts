import { UI_TEXT } from '@/theme/uiText';

// What the app must know of single services. Which ones come with our plans, the plans alone say: see
// src/account/plans/watching.ts.

/** Their names in small letters. */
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

/** The service that plans need for live sports, by its id. */
export const SPORTS_PARTNER_PROVIDER_ID = '5f456c2aff9ccd034434e6fd';
/** The one that sends its trailers with the stream, and only there, by its id. */
export const SENDS_OWN_TRAILERS = '5f456c2aff9ccd034434e728';

type KnownService = {
  /** How links name it, and what its page is called then. Links bring a service without its icon. */
  link: string;
  linkName: string;
  icon: string;
  /** The setting with the address of its own app, in which it streams better. `app.config.ts` names that app, too. */
  storePage?: 'ZEE5_STORE_URL' | 'SONYLIV_STORE_URL' | 'SUN_NXT_STORE_URL';
  /** What holds for a plan only because the service is part of it. */
  footnote?: string;
};

const KNOWN_SERVICES: Record<string, KnownService> = {
  [SUBSCRIPTION_OTTS.SONY_LIV]: {
    link: 'sonyliv',
    linkName: 'Sony',
    icon: 'sonylivicon-52.jpg',
    storePage: 'SONYLIV_STORE_URL',
  },
  [SUBSCRIPTION_OTTS.ZEE5]: {
    link: 'zee5',
    linkName: 'Zee',
    icon: 'zee5icon-749.jpg',
    storePage: 'ZEE5_STORE_URL',
    footnote: UI_TEXT.zee5Text,
  },
  [SUBSCRIPTION_OTTS.SUN_NXT]: {
    link: 'sun-nxt',
    linkName: 'Sun NXT',
    icon: 'sunnxticon-577.jpg',
    storePage: 'SUN_NXT_STORE_URL',
  },
  [SUBSCRIPTION_OTTS.SHEMAROOME]: {
    link: 'shemaroome',
    linkName: 'ShemarooMe',
    icon: 'shemarooicon-762.jpg',
    footnote: UI_TEXT.shemarooMeNotIncludedGujarati,
  },
  [SUBSCRIPTION_OTTS.DOCUBAY]: { link: 'docubay', linkName: 'DocuBay', icon: 'docubayicon-553.jpg' },
  [SUBSCRIPTION_OTTS.LIONSGATE]: {
    link: 'lionsgate-play',
    linkName: 'LIONSGATE PLAY',
    icon: 'lionsgateicon-346.jpg',
  },
  [SUBSCRIPTION_OTTS.CURIOSITY]: {
    link: 'curiosity-stream',
    linkName: 'Curiosity Stream',
    icon: 'curiositystreamicon-772.jpg',
  },
  [SUBSCRIPTION_OTTS.SHORTS_TV]: { link: 'shortstv', linkName: 'ShortsTV', icon: 'shortstvicon-827.png' },
  [SUBSCRIPTION_OTTS.DUST]: { link: 'dust', linkName: 'DUST', icon: 'dusticon-523.jpg' },
  [SUBSCRIPTION_OTTS.FUSE]: { link: 'fuse', linkName: 'FUSE+', icon: 'fuseicon-128.jpg' },
  [SUBSCRIPTION_OTTS.HALLMARK]: {
    link: 'hallmark-movies-now',
    linkName: 'Hallmark Movies Now',
    icon: 'hallmarkmoviesnowicon-490.jpg',
  },
  [SUBSCRIPTION_OTTS.TASTEMADE]: { link: 'tastemade', linkName: 'Tastemade+', icon: 'tastemadeicon-931.jpg' },
};
const ALL = Object.values(KNOWN_SERVICES);

/** Most services need no knowledge of their own. */
export function knownService(name = ''): KnownService | undefined {
  const key = name.toLowerCase();
  return Object.hasOwn(KNOWN_SERVICES, key)
    ? KNOWN_SERVICES[key]
    : ALL.find(({ linkName }) => linkName.toLowerCase() === key);
}

const inWords = (slug: string) =>
  slug.replaceAll('-', ' ').replace(/\b\w/g, (letter) => letter.toUpperCase());

/** The service that a link names, such as "sun-nxt". Without a name it is that of the web site's first partner page. */
export const linkedServiceName = (slug: string): string =>
  ALL.find(({ link }) => slug.includes(link))?.linkName ?? (inWords(slug) || 'Tastemade+');
