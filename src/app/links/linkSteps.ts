import type { ParamsOf } from '@/constants/pageParams';
import type { RouteName } from '@/constants/routeNames';
import { config } from '@/platform/config';
import {
  asSiteAddress,
  contentTypeOf,
  pageAddress,
  partnerOf,
  resolveDeepLinkRoute,
  withoutQuery,
  type LinkUser,
} from './linkTargets';

/** What a link makes the app do, in order. Nothing here acts: `followSteps` does. */
export type LinkStep =
  | { type: 'navigate'; name: RouteName; params?: ParamsOf<RouteName> }
  | { type: 'openInBrowser'; address: string };

const PREMIUM_TAB: LinkStep = { type: 'navigate', name: 'MainStack', params: { screen: 'Premium' } };

const openInBrowser = (link: string): LinkStep => ({ type: 'openInBrowser', address: asSiteAddress(link) });

/** A title as partners' apps and pushes name it: its service stands before its key. */
const TITLE_OF_SERVICE = /^strimzo:\/\/(?:movie|show|news)\/([^/]+)\/([^/]+\/[^/]+)\/?$/;

function openPage(name: RouteName, link: string, seoUrl = pageAddress(link), providerId = ''): LinkStep {
  const elements = seoUrl.split('/');
  return {
    type: 'navigate',
    name,
    params: {
      selectedItem: 'item',
      contentType: contentTypeOf(name),
      event: { url: link },
      pageName: 'notification',
      seoUrl,
      partnerDetails: partnerOf(elements),
      providerId,
      item: { strimzo_id: elements.at(-1) },
    },
  };
}

/** A link from outside, whether it starts the app or comes while it runs. */
export function linkSteps(link: string, user: LinkUser): LinkStep[] {
  if (!link) return [];
  const route = resolveDeepLinkRoute(withoutQuery(link), user);
  if (route === 'NewsDetails') return [PREMIUM_TAB, openInBrowser(link)];
  if (route === 'MainStack') return [PREMIUM_TAB];
  const [, providerId, key] = TITLE_OF_SERVICE.exec(link) ?? [];
  return [openPage(route, link, key, providerId)];
}

/** The link of a push message that the user has tapped. */
export function pushClickSteps(link: string, user: LinkUser): LinkStep[] {
  const [, providerId, key] = TITLE_OF_SERVICE.exec(link) ?? [];
  if (key) return [openPage('MovieDetail', link, key, providerId)];
  const route = resolveDeepLinkRoute(withoutQuery(link), user);
  if (route === 'NewsDetails') return [openInBrowser(link)];
  return link === `${config.WEB_SITE_ROOT}premium/` ? [PREMIUM_TAB] : [openPage(route, link)];
}
