import type { RouteName } from '@/constants/routeNames';
import { getServiceNameFromSlug } from '@/utils/knownServices';
import type { Link } from './parseLink';

/** The user's state, which decides where account links lead. */
export type LinkUser = {
  hasPlan: boolean;
  hasClientId: boolean;
  hasFreePack?: boolean;
  /** The plan's renewal has failed, and the user can pay manually. */
  isOverdue?: boolean;
};

const hasAccount = (user: LinkUser) => user.hasPlan || user.hasClientId;
const hasPaidPlan = (user: LinkUser) => user.hasPlan && !user.hasFreePack && !user.isOverdue;

type Target = RouteName | ((user: LinkUser) => RouteName);

/**
 * The first matching prefix wins. A trailing slash means that the rest of the path identifies the page's record. Such a
 * page can open on top of itself to show another record.
 */
const TARGETS: [prefix: string, target: Target][] = [
  ['review/', 'ReviewDetails'],
  ['movie/', 'MovieDetail'],
  ['show/', 'ShowDetail'],
  ['sports/', 'MatchDetailScreen'],
  ['tournament/', 'SportsDetail'],
  ['web-series/', 'WebSeriesDetail'],
  ['short-film/', 'ShortFilmDetail'],
  // Partner apps write this path with an underscore, like our content type.
  ['short_film/', 'ShortFilmDetail'],
  ['documentary/', 'DocumentaryDetail'],
  ['tv-shows/', 'TVShowsDetail'],
  ['people/', 'CastDetail'],
  ['premium', 'MainStack'],
  ['foryou', 'ForYou'],
  ['ott-releases-streaming-now-this-week-watch-online', 'New'],
  ['profile', (user) => (hasAccount(user) ? 'Settings' : 'SignInOrRegister')],
  ['subscriptions/', 'ChannelPartnerDetails'],
  ['mysubscription', (user) => (user.hasPlan ? 'MySubscription' : 'MainStack')],
  ['plans', (user) => (hasPaidPlan(user) ? 'MainStack' : 'SubscriptionPlanPage')],
  ['subs-see-all', 'SubscriptionSeeAll'],
  ['home-see-all', 'SeeAll'],
  ['activate', (user) => (hasAccount(user) ? 'TVLogin' : 'TVActivationPage')],
];

/** Returns undefined for paths without a page in the app, such as articles. These open in the browser. */
export function getTargetRoute(path: string | undefined, user: LinkUser): RouteName | undefined {
  if (path === '') return 'MainStack';
  const target = TARGETS.find(([prefix]) => path?.startsWith(prefix))?.[1];
  return typeof target === 'function' ? target(user) : target;
}

/** Returns the partner service of a path such as "subscriptions/zee5/home". */
export function getLinkedPartner(path: string) {
  const [, slug = '', page = ''] = path.split('/');
  return { name: getServiceNameFromSlug(slug), seourl: `${slug}/${page}` };
}

const CONTENT_TYPES: Partial<Record<RouteName, string>> = {
  MovieDetail: 'movie',
  ShowDetail: 'show',
  ShortFilmDetail: 'short_film',
  DocumentaryDetail: 'documentary',
  WebSeriesDetail: 'web-series',
  TVShowsDetail: 'tv-shows',
};

export const getRouteContentType = (route: RouteName) => CONTENT_TYPES[route] ?? '';

const SEE_ALL_ROUTES: readonly RouteName[] = ['SeeAll', 'SubscriptionSeeAll'];

const RECORD_ROUTES = TARGETS.filter(([prefix]) => prefix.endsWith('/')).map(([, target]) => target);

/** Returns the page's record, if any. Its ID is the last path segment or, for "See All" lists, the whole URL. */
export function getLinkedRecord(route: RouteName, { path = '', url }: Link) {
  if (SEE_ALL_ROUTES.includes(route)) return { strimzo_id: url };
  return RECORD_ROUTES.includes(route) ? { strimzo_id: path.split('/').at(-1) } : undefined;
}
