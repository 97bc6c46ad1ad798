import { config } from '@/platform/config';
import { getHost } from '@/utils/urls';

export type Link = {
  /** The path on our website, such as "movie/the-tide/m1". Undefined for other sites. */
  path?: string;
  /** The service in a link such as "strimzo://movie/service7/the-tide/m1". Empty for articles and other links. */
  providerId: string;
  /** The whole URL, including the query. */
  url: string;
};

const SCHEME = /^strimzo:\/\//i;
/** Matches paths that name a service before the title or article, such as "movie/service7/the-tide/m1". */
const TITLE_PATH_WITH_SERVICE =
  /^(movie|show|web-series|tv-shows|short[-_]film|documentary|news)\/([^/]+)\/([^/]+\/[^/]+)$/;

/** Shared links start with this. The site may be in a subfolder, as on the sample server. */
const SHARED_LINK_PREFIX = `${config.WEB_APP_BASE_URL}/`;

/** Returns a link without the app's scheme or our website's host. Undefined for other sites. */
function stripSchemeOrHost(link: string): string | undefined {
  if (SCHEME.test(link)) return link.replace(SCHEME, '');
  if (link.startsWith(SHARED_LINK_PREFIX)) return link.slice(SHARED_LINK_PREFIX.length);
  const host = getHost(link);
  const isOwnSite = !!host && [getHost(config.WEB_SITE_ROOT), config.WEB_SITE_DOMAIN].includes(host);
  return isOwnSite ? link.replace(/^https?:\/\/[^/?#]*/i, '') : undefined;
}

/**
 * Normalises a link. Campaigns add queries, links in emails may have double slashes, and copied links may have spaces
 * around them.
 */
export function parseLink(rawLink: string): Link {
  const link = rawLink.trim();
  const pathWithQuery = stripSchemeOrHost(link);
  if (pathWithQuery === undefined) return { url: link, providerId: '' };

  const [rawPath] = pathWithQuery.split(/[?#]/);
  const cleanPath = rawPath.replace(/\/+/g, '/').replace(/^\//, '');
  const url = config.WEB_SITE_ROOT + cleanPath + pathWithQuery.slice(rawPath.length);
  // The AMP site has the same pages as our website, and the same paths, except for those of people.
  const path = cleanPath.replace(/^amp\/(?!people\/)/, '').replace(/\/$/, '');
  const [, contentType, providerId, titlePath] =
    (SCHEME.test(link) && TITLE_PATH_WITH_SERVICE.exec(path)) || [];
  if (!titlePath) return { path, providerId: '', url };
  // Article URLs on our website don't name a service.
  if (contentType === 'news')
    return parseLink(`strimzo://news/${titlePath}${pathWithQuery.slice(rawPath.length)}`);
  return { path: `${contentType}/${titlePath}`, providerId, url };
}
