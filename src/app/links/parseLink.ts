import { config } from '@/platform/config';
import { getHost } from '@/utils/urls';

/** A normalized link. */
export type Link = {
  /** The path on our website, such as "movie/the-tide/m1". Undefined for other sites. */
  path?: string;
  /** The service that links from partner apps and pushes name before a title. Empty for articles. */
  providerId: string;
  /** The whole web address, query included. */
  address: string;
};

const SCHEME = /^strimzo:\/\//i;
const SERVICE_PAGE_PATH =
  /^(movie|show|web-series|tv-shows|short[-_]film|documentary|news)\/([^/]+)\/([^/]+\/[^/]+)$/;

/** Shared links start with this. The site may be in a subfolder, as on the sample server. */
const SHARED_LINK_PREFIX = `${config.WEB_APP_BASE_URL}/`;

/** Returns what follows the app's scheme or our website's address. Undefined for other sites. */
function stripSchemeOrHost(link: string): string | undefined {
  if (SCHEME.test(link)) return link.replace(SCHEME, '');
  if (link.startsWith(SHARED_LINK_PREFIX)) return link.slice(SHARED_LINK_PREFIX.length);
  const host = getHost(link);
  const isOurs = !!host && [getHost(config.WEB_SITE_ROOT), config.WEB_SITE_DOMAIN].includes(host);
  return isOurs ? link.replace(/^https?:\/\/[^/?#]*/i, '') : undefined;
}

/** Normalizes a link. Campaigns add queries, sent emails contain double slashes, and copied links bring spaces. */
export function parseLink(text: string): Link {
  const link = text.trim();
  const own = stripSchemeOrHost(link);
  if (own === undefined) return { address: link, providerId: '' };

  const [written] = own.split(/[?#]/);
  const page = written.replace(/\/+/g, '/').replace(/^\//, '');
  const address = config.WEB_SITE_ROOT + page + own.slice(written.length);
  // The AMP site has the same pages, except for people.
  const path = page.replace(/^amp\/(?!people\/)/, '').replace(/\/$/, '');
  const [, kind, providerId, key] = (SCHEME.test(link) && SERVICE_PAGE_PATH.exec(path)) || [];
  if (!key) return { path, providerId: '', address };
  // Article URLs on our website don't name a service.
  if (kind === 'news') return parseLink(`strimzo://news/${key}${own.slice(written.length)}`);
  return { path: `${kind}/${key}`, providerId, address };
}
