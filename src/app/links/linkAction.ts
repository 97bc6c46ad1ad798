import type { ParamsOf } from '@/constants/pageParams';
import type { RouteName } from '@/constants/routeNames';
import { config } from '@/platform/config';
import {
  getRouteContentType,
  getLinkedPartner,
  getLinkedRecord,
  getTargetRoute,
  type LinkUser,
} from './linkTargets';
import { parseLink, type Link } from './parseLink';

export type LinkAction =
  | { type: 'openPage'; name: RouteName; params?: ParamsOf<RouteName> }
  | { type: 'openInBrowser'; url: string };

function createOpenPageAction(name: RouteName, link: Link): LinkAction {
  const { path = '', providerId, url } = link;
  return {
    type: 'openPage',
    name,
    params: {
      selectedItem: 'item',
      contentType: getRouteContentType(name),
      event: { url },
      pageName: 'notification',
      seoUrl: config.WEB_SITE_ROOT + path,
      partnerDetails: name === 'ChannelPartnerDetails' ? getLinkedPartner(path) : undefined,
      providerId,
      item: getLinkedRecord(name, link),
    },
  };
}

export function getLinkAction(url: string, user: LinkUser): LinkAction {
  const link = parseLink(url);
  const routeName = getTargetRoute(link.path, user);
  if (!routeName) return { type: 'openInBrowser', url: link.url };
  // The tabs ignore a params object that they have already handled, so each link gets a new one.
  if (routeName === 'MainStack') return { type: 'openPage', name: routeName, params: { screen: 'Premium' } };
  return createOpenPageAction(routeName, link);
}

export function getPushClickAction(url: string, user: LinkUser): LinkAction {
  const link = parseLink(url);
  // Only links to titles have a `providerId`, and `MovieDetail` finds titles of any kind.
  return link.providerId ? createOpenPageAction('MovieDetail', link) : getLinkAction(url, user);
}
