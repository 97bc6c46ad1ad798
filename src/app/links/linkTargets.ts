import { FREE_PACK } from '@/constants/planCodes';
import type { RouteName } from '@/constants/routeNames';
import { config } from '@/platform/config';
import { hostOf } from '@/utils/webAddress';

/** What decides where an account link leads. */
export type LinkUser = {
  hasPurchased: boolean;
  hasProfile: boolean;
  /** The code of the plan the user holds now, if any. */
  planCode?: string;
};

const SCHEME = 'strimzo://';

const holdsPaidPlan = (user: LinkUser) => user.hasPurchased && user.planCode !== FREE_PACK;

type Target = RouteName | ((user: LinkUser) => RouteName);

const TARGETS: [path: string, target: Target][] = [
  ['photo-gallery/', 'NewsDetails'],
  ['news/', 'NewsDetails'],
  ['vlist/', 'NewsDetails'],
  ['podcast/', 'NewsDetails'],
  ['podcasts', 'NewsDetails'],
  ['quiz/', 'NewsDetails'],
  ['features/', 'NewsDetails'],
  ['brand-story/', 'NewsDetails'],
  ['web-stories/', 'NewsDetails'],
  ['video/', 'NewsDetails'],
  ['review/', 'ReviewDetails'],
  ['interview/', 'NewsDetails'],
  ['listicle/', 'NewsDetails'],
  ['movie/', 'MovieDetail'],
  ['show/', 'ShowDetail'],
  ['sports/', 'MatchDetailScreen'],
  ['tournament/', 'SportsDetail'],
  ['web-series/', 'WebSeriesDetail'],
  ['short-film/', 'ShortFilmDetail'],
  ['documentary/', 'DocumentaryDetail'],
  ['tv-shows/', 'TVShowsDetail'],
  ['people/', 'CastDetail'],
  ['premium/', 'MainStack'],
  ['foryou', 'ForYou'],
  ['ott-releases-streaming-now-this-week-watch-online', 'New'],
  ['profile', (user) => (user.hasPurchased || user.hasProfile ? 'Settings' : 'SignInOrRegister')],
  ['subscriptions/', 'ChannelPartnerDetails'],
  ['mysubscription/', (user) => (user.hasPurchased ? 'MySubscription' : 'MainStack')],
  ['plans/', (user) => (holdsPaidPlan(user) ? 'MainStack' : 'SubscriptionPlanPage')],
  ['subs-see-all', 'SubscriptionSeeAll'],
  ['home-see-all', 'SeeAll'],
  ['activate', (user) => (user.hasPurchased ? 'TVLogin' : 'TVActivationPage')],
];

/** What a link to one of our pages names: the path on the web site, or what follows the app's scheme. */
function ownPath(link: string): string | undefined {
  if (link.startsWith(SCHEME)) return link.slice(SCHEME.length);
  const host = hostOf(link);
  if (!host || (host !== hostOf(config.WEB_SITE_ROOT) && host !== config.WEB_SITE_DOMAIN)) return undefined;
  // Mails in circulation carry addresses with a doubled slash.
  return link.slice(link.indexOf(host) + host.length).replace(/^\/+/, '');
}

/** The page for a link. What no page of ours shows is an article of the web site. */
export function resolveDeepLinkRoute(link: string, user: LinkUser): RouteName {
  const path = ownPath(link);
  // The fast mobile site has the same pages, but none of people.
  const page = path?.replace(/^amp\/(?!people\/)/, '');
  const target = TARGETS.find(([start]) => page?.startsWith(start))?.[1] ?? 'NewsDetails';
  return typeof target === 'function' ? target(user) : target;
}

const PARTNER_SLUG_NAMES = [
  ['sonyliv', 'Sony'],
  ['zee5', 'Zee'],
  ['sun-nxt', 'Sun NXT'],
  ['shemaroome', 'ShemarooMe'],
  ['docubay', 'DocuBay'],
  ['lionsgate-play', 'LIONSGATE PLAY'],
  ['curiosity-stream', 'Curiosity Stream'],
  ['shortstv', 'ShortsTV'],
  ['dust', 'DUST'],
  ['fuse', 'FUSE+'],
  ['hallmark-movies-now', 'Hallmark Movies Now'],
] as const;

/** The partner service that a page of the web site is about. */
export function partnerOf(elements: string[]) {
  const [slug = '', page = ''] = elements.slice(4);
  const name = PARTNER_SLUG_NAMES.find(([part]) => slug.includes(part))?.[1] ?? 'Tastemade+';
  return { name, seourl: `${slug}/${page}` };
}

export const withoutQuery = (link: string) => link.split('?')[0];

/** The web address of a link of the app's own scheme; any other link as it stands. */
export const asSiteAddress = (link: string) =>
  link.startsWith(SCHEME) ? config.WEB_SITE_ROOT + link.slice(SCHEME.length) : link;

/** Where a page stands on the web site. The fast mobile site has the same pages under addresses of its own. */
export const pageAddress = (link: string) =>
  asSiteAddress(withoutQuery(link)).replace(`${config.WEB_SITE_ROOT}amp/`, config.WEB_SITE_ROOT);

const CONTENT_TYPES: Partial<Record<RouteName, string>> = {
  MovieDetail: 'movie',
  ShowDetail: 'show',
  ShortFilmDetail: 'short_film',
  DocumentaryDetail: 'documentary',
  WebSeriesDetail: 'web-series',
  TVShowsDetail: 'tv-shows',
};

export const contentTypeOf = (route: RouteName) => CONTENT_TYPES[route] ?? '';
