import type { ParamsOf } from '@/constants/pageParams';
import type { RouteName } from '@/constants/routeNames';
import { config } from '@/platform/config';
import { contentTypeOf, partnerOf, targetOf, type LinkUser } from './linkTargets';
import { readLink, type Link } from './readLink';

/** What a link makes the app do, in order. Nothing here acts: `followSteps` does. */
export type LinkStep =
  | { type: 'navigate'; name: RouteName; params?: ParamsOf<RouteName> }
  | { type: 'openInBrowser'; address: string };

// The tabs follow no parameters that they have had before, so each link brings new ones.
const premiumTab = (): LinkStep => ({ type: 'navigate', name: 'MainStack', params: { screen: 'Premium' } });

function openPage(name: RouteName, { path = '', providerId, address }: Link): LinkStep {
  return {
    type: 'navigate',
    name,
    params: {
      selectedItem: 'item',
      contentType: contentTypeOf(name),
      event: { url: address },
      pageName: 'notification',
      seoUrl: config.WEB_SITE_ROOT + path,
      partnerDetails: name === 'ChannelPartnerDetails' ? partnerOf(path) : undefined,
      providerId,
      item: { strimzo_id: path.split('/').at(-1) },
    },
  };
}

/** A link from outside, whether it starts the app or comes while it runs. */
export function linkSteps(text: string, user: LinkUser): LinkStep[] {
  if (!text) return [];
  const link = readLink(text);
  const page = targetOf(link.path, user);
  if (page === 'NewsDetails') return [premiumTab(), { type: 'openInBrowser', address: link.address }];
  return [page === 'MainStack' ? premiumTab() : openPage(page, link)];
}

/** The link of a push message that the user has tapped. */
export function pushClickSteps(text: string, user: LinkUser): LinkStep[] {
  const link = readLink(text);
  // Whatever kind of title it names, the page of films finds it.
  if (link.providerId) return [openPage('MovieDetail', link)];
  // An article opens over what somebody is doing, without the tab below it.
  return linkSteps(text, user).slice(-1);
}
