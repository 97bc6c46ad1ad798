import type { RouteName } from '@/constants/routeNames';
import { linkedServiceName } from '@/utils/knownServices';
import type { Link } from './readLink';

/** What decides where an account link leads. */
export type LinkUser = {
  hasPurchased: boolean;
  hasProfile: boolean;
  hasFreePack?: boolean;
  /** The renewal of their plan has failed, and they can pay by hand. */
  isOverdue?: boolean;
};

const hasAccount = (user: LinkUser) => user.hasPurchased || user.hasProfile;
const holdsPaidPlan = (user: LinkUser) => user.hasPurchased && !user.hasFreePack && !user.isOverdue;

type Target = RouteName | ((user: LinkUser) => RouteName);

/**
 * The first that a path begins with says where it leads. A slash at its end means that the page is about what follows, and
 * can be opened over itself for something else.
 */
const TARGETS: [path: string, target: Target][] = [
  ['review/', 'ReviewDetails'],
  ['movie/', 'MovieDetail'],
  ['show/', 'ShowDetail'],
  ['sports/', 'MatchDetailScreen'],
  ['tournament/', 'SportsDetail'],
  ['web-series/', 'WebSeriesDetail'],
  ['short-film/', 'ShortFilmDetail'],
  // Partners' apps name it by our type of content.
  ['short_film/', 'ShortFilmDetail'],
  ['documentary/', 'DocumentaryDetail'],
  ['tv-shows/', 'TVShowsDetail'],
  ['people/', 'CastDetail'],
  ['premium', 'MainStack'],
  ['foryou', 'ForYou'],
  ['ott-releases-streaming-now-this-week-watch-online', 'New'],
  ['profile', (user) => (hasAccount(user) ? 'Settings' : 'SignInOrRegister')],
  ['subscriptions/', 'ChannelPartnerDetails'],
  ['mysubscription', (user) => (user.hasPurchased ? 'MySubscription' : 'MainStack')],
  ['plans', (user) => (holdsPaidPlan(user) ? 'MainStack' : 'SubscriptionPlanPage')],
  ['subs-see-all', 'SubscriptionSeeAll'],
  ['home-see-all', 'SeeAll'],
  ['activate', (user) => (hasAccount(user) ? 'TVLogin' : 'TVActivationPage')],
];

/** The page for what a link names on our web site. What has none, such as an article, opens in the browser. */
export function targetOf(path: string | undefined, user: LinkUser): RouteName | undefined {
  if (path === '') return 'MainStack';
  const target = TARGETS.find(([start]) => path?.startsWith(start))?.[1];
  return typeof target === 'function' ? target(user) : target;
}

/** The partner service that a page such as "subscriptions/zee5/home" is about. */
export function partnerOf(path: string) {
  const [, slug = '', page = ''] = path.split('/');
  return { name: linkedServiceName(slug), seourl: `${slug}/${page}` };
}

const CONTENT_TYPES: Partial<Record<RouteName, string>> = {
  MovieDetail: 'movie',
  ShowDetail: 'show',
  ShortFilmDetail: 'short_film',
  DocumentaryDetail: 'documentary',
  WebSeriesDetail: 'web-series',
  TVShowsDetail: 'tv-shows',
};

export const contentTypeOf = (route: RouteName) => CONTENT_TYPES[route] ?? '';

const NAMED_BY_QUERY: readonly RouteName[] = ['SeeAll', 'SubscriptionSeeAll'];

const ABOUT_RECORD = TARGETS.filter(([start]) => start.endsWith('/')).map(([, target]) => target);

/** The record that the page is about, by the end of its address. Lists have none, and go by all of it. */
export function recordOf(route: RouteName, { path = '', address }: Link) {
  if (NAMED_BY_QUERY.includes(route)) return { strimzo_id: address };
  return ABOUT_RECORD.includes(route) ? { strimzo_id: path.split('/').at(-1) } : undefined;
}
