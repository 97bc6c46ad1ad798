import type { ParamsOf } from '@/constants/pageParams';
import type { RouteName } from '@/constants/routeNames';
import { config } from '@/platform/config';
import {
  asSiteAddress,
  contentTypeOf,
  launchTargetOf,
  partnerOf,
  resolveDeepLinkRoute,
  withoutQuery,
  type LinkUser,
} from './linkTargets';

/** What a link makes the app do, in order. Nothing here acts: `followSteps` does. */
export type LinkStep =
  | { type: 'navigate'; name: RouteName; params?: ParamsOf<RouteName> }
  | { type: 'reset'; routes: { name: RouteName; params?: ParamsOf<RouteName> }[] }
  | { type: 'openInBrowser'; address: string };

const PREMIUM_TAB: LinkStep = { type: 'navigate', name: 'MainStack', params: { screen: 'Premium' } };

const articleSteps = (link: string): LinkStep[] => [
  PREMIUM_TAB,
  { type: 'openInBrowser', address: asSiteAddress(link) },
];

/** A film's page and a series' page share one address on the fast mobile site. */
const titleKind = (route: RouteName, link: string) =>
  route === 'MovieDetail' && !link.includes('movie') ? 'show' : contentTypeOf(route);

const lastOf = (elements: string[]) => elements[elements.length - 1];

/** The link that started the app. */
export function launchLinkSteps(link: string, user: LinkUser): LinkStep[] {
  const bareLink = withoutQuery(link);
  const route = resolveDeepLinkRoute(bareLink, user);
  if (route === 'NewsDetails' || route === 'ReviewDetails') return articleSteps(link);

  const seoUrl = asSiteAddress(bareLink);
  const elements = seoUrl.split('/');
  const kind = elements[3] ?? '';
  if (kind.includes('profile') && user.hasProfile) return [{ type: 'navigate', name: 'Settings' }];
  if (kind.includes('foryou')) {
    return [{ type: 'reset', routes: [{ name: 'MainStack', params: { screen: 'ForYou' } }] }];
  }
  return [
    {
      type: 'navigate',
      name: launchTargetOf(kind, user),
      params: {
        selectedItem: 'item',
        contentType: titleKind(route, bareLink),
        event: link,
        pageName: 'notification',
        seoUrl,
        partnerDetails: partnerOf(elements),
        item: { strimzo_id: lastOf(elements) },
      },
    },
  ];
}

/** A link that another app or the browser hands to the running app. */
export function incomingLinkSteps(event: { url?: string | null }, user: LinkUser): LinkStep[] {
  const link = event.url;
  if (!link) return [];
  const bareLink = withoutQuery(link);
  const route = resolveDeepLinkRoute(bareLink, user);
  if (route === 'NewsDetails') return articleSteps(link);

  const seoUrl = asSiteAddress(bareLink);
  const elements = seoUrl.split('/');
  const kind = elements[3] ?? '';
  if (kind.includes('premium') || (kind.includes('mysubscription') && !user.hasPurchased))
    return [PREMIUM_TAB];
  return [
    {
      type: 'navigate',
      name: route,
      params: {
        selectedItem: 'item',
        contentType: titleKind(route, bareLink),
        event,
        couponData: kind.includes('plans') ? (elements[5] ?? '') : null,
        pageName: 'notification',
        seoUrl,
        partnerDetails: elements.length > 4 ? partnerOf(elements) : {},
        providerId: link === bareLink ? (/strimzo:\/\/(?:movie|show)\/([^/]*)/.exec(link)?.[1] ?? '') : '',
        item: { strimzo_id: lastOf(elements) },
      },
    },
  ];
}

const PUSH_TITLE_PREFIXES = ['strimzo://movie/', 'strimzo://show/', 'strimzo://news/'];

/** The page and the address that a push names; title pushes carry the service before the title. */
function pushTarget(link: string, user: LinkUser): { route: RouteName; seoUrl: string; providerId: string } {
  if (link.includes('?')) {
    const seoUrl = withoutQuery(link);
    return { route: resolveDeepLinkRoute(seoUrl, user), seoUrl, providerId: '' };
  }
  const prefix = PUSH_TITLE_PREFIXES.find((candidate) => link.includes(candidate));
  if (!prefix) return { route: resolveDeepLinkRoute(link, user), seoUrl: link, providerId: '' };

  const [providerId = '', slug = '', id = ''] = link.slice(link.indexOf(prefix) + prefix.length).split('/');
  return { route: 'MovieDetail', seoUrl: `${slug}/${id}`, providerId };
}

/** The link of a push message that the user has tapped. */
export function pushClickSteps(link: string, user: LinkUser): LinkStep[] {
  const { route, seoUrl, providerId } = pushTarget(link, user);
  if (route === 'NewsDetails') return [{ type: 'openInBrowser', address: asSiteAddress(link) }];

  const elements = asSiteAddress(seoUrl).split('/');
  return [
    {
      type: 'navigate',
      name: route,
      params: {
        selectedItem: 'item',
        contentType: contentTypeOf(route),
        pageName: 'notification',
        seoUrl,
        partnerDetails: partnerOf(elements),
        providerId,
        item: { strimzo_id: lastOf(elements) },
        event: { url: link },
        ...(link === `${config.WEB_SITE_ROOT}premium/` && { screen: 'Premium' }),
      },
    },
  ];
}
