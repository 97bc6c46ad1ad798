import type { ParamsOf } from '@/constants/pageParams';
import type { RouteName } from '@/constants/routeNames';
import { config } from '@/platform/config';
import { contentTypeOf, partnerOf, recordOf, targetOf, type LinkUser } from './linkTargets';
import { readLink, type Link } from './readLink';

/** What the app does with a link. This is only data: `takeLinkStep` acts on it. */
export type LinkStep =
  | { type: 'openPage'; name: RouteName; params?: ParamsOf<RouteName> }
  | { type: 'openInBrowser'; address: string };

function openPage(name: RouteName, link: Link): LinkStep {
  const { path = '', providerId, address } = link;
  return {
    type: 'openPage',
    name,
    params: {
      selectedItem: 'item',
      contentType: contentTypeOf(name),
      event: { url: address },
      pageName: 'notification',
      seoUrl: config.WEB_SITE_ROOT + path,
      partnerDetails: name === 'ChannelPartnerDetails' ? partnerOf(path) : undefined,
      providerId,
      item: recordOf(name, link),
    },
  };
}

/** Returns the step for a link from outside, whether it starts the app or arrives while it runs. */
export function linkStep(text: string, user: LinkUser): LinkStep {
  const link = readLink(text);
  const page = targetOf(link.path, user);
  if (!page) return { type: 'openInBrowser', address: link.address };
  // The tabs ignore a params object that they have already handled, so each link gets a new one.
  if (page === 'MainStack') return { type: 'openPage', name: page, params: { screen: 'Premium' } };
  return openPage(page, link);
}

/** Returns the step for the link in a tapped push notification. */
export function pushClickStep(text: string, user: LinkUser): LinkStep {
  const link = readLink(text);
  // The movie page finds titles of any kind.
  return link.providerId ? openPage('MovieDetail', link) : linkStep(text, user);
}
