import { config } from '@/platform/config';
import { hostOf } from '@/utils/webAddress';

/** A link in its plain form, in whichever of its many forms it came. */
export type Link = {
  /** What it names on our web site, such as "movie/the-tide/m1". Pages of other sites have no path. */
  path?: string;
  /** Partners' apps and pushes put a service before a title. Articles have none. */
  providerId: string;
  /** The whole web address, query included. */
  address: string;
};

const SCHEME = /^strimzo:\/\//i;
const PAGE_OF_SERVICE =
  /^(movie|show|web-series|tv-shows|short[-_]film|documentary|news)\/([^/]+)\/([^/]+\/[^/]+)$/;

/** What people share begins with this. The site can lie in a folder there, as that of the sample back end does. */
const SHARED = `${config.WEB_APP_BASE_URL}/`;

/** What follows the app's scheme, or the address of our web site. */
function ownPart(link: string): string | undefined {
  if (SCHEME.test(link)) return link.replace(SCHEME, '');
  if (link.startsWith(SHARED)) return link.slice(SHARED.length);
  const host = hostOf(link);
  const isOurs = !!host && [hostOf(config.WEB_SITE_ROOT), config.WEB_SITE_DOMAIN].includes(host);
  return isOurs ? link.replace(/^https?:\/\/[^/?#]*/i, '') : undefined;
}

/** Campaigns add queries, mails in circulation double slashes, and people copy addresses with what hangs on to them. */
export function readLink(text: string): Link {
  const link = text.trim();
  const own = ownPart(link);
  if (own === undefined) return { address: link, providerId: '' };

  const [written] = own.split(/[?#]/);
  const page = written.replace(/\/+/g, '/').replace(/^\//, '');
  const address = config.WEB_SITE_ROOT + page + own.slice(written.length);
  // The fast mobile site has the same pages, but none of people.
  const path = page.replace(/^amp\/(?!people\/)/, '').replace(/\/$/, '');
  const [, kind, providerId, key] = (SCHEME.test(link) && PAGE_OF_SERVICE.exec(path)) || [];
  if (!key) return { path, providerId: '', address };
  // An article is the same whoever sends it, and its page on the web site names no service.
  if (kind === 'news') return readLink(`strimzo://news/${key}${own.slice(written.length)}`);
  return { path: `${kind}/${key}`, providerId, address };
}
