import { config } from '@/platform/config';
import { openLink } from '@/platform/links';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';

/** Titles, people and reviews have pages in the app. */
const IN_THE_APP = /^(movie|show|people|review)\//;

/** Opens a link in the text of an article: in the app where it has that page, and on the web otherwise. */
export function openArticleLink(address: string): void {
  const path = address.startsWith(config.WEB_SITE_ROOT) ? address.slice(config.WEB_SITE_ROOT.length) : '';
  if (IN_THE_APP.test(path)) void openLink(`strimzo://${path}`).catch(() => {});
  else void openInAppBrowser(address);
}
