import type { ParamsOf } from '@/constants/pageParams';
import type { RouteName } from '@/constants/routeNames';
import { config } from '@/platform/config';
import { contentTypeOf, partnerOf, recordOf, targetOf, type LinkUser } from './linkTargets';
import { readLink, type Link } from './readLink';

/** What a link makes the app do. Nothing here acts: `takeLinkStep` does. */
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

/** A link from outside, whether it starts the app or comes while it runs. */
export function linkStep(text: string, user: LinkUser): LinkStep {
  const link = readLink(text);
  const page = targetOf(link.path, user);
  if (!page) return { type: 'openInBrowser', address: link.address };
  // The tabs follow no parameters that they have had before, so each link brings a record of its own.
  if (page === 'MainStack') return { type: 'openPage', name: page, params: { screen: 'Premium' } };
  return openPage(page, link);
}

/** The link of a push message that the user has tapped. */
export function pushClickStep(text: string, user: LinkUser): LinkStep {
  const link = readLink(text);
  // Whatever kind of title it names, the page of films finds it.
  return link.providerId ? openPage('MovieDetail', link) : linkStep(text, user);
}
