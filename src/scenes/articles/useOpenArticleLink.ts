import { config } from '@/platform/config';
import { useAppNavigation, type AppNavigation } from '@/utils/appNavigation';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';

const TITLE_PATHS = ['movie', 'show', 'web-series', 'short-film', 'documentary', 'tv-shows'];

/**
 * Returns a function that opens a link from an article. Links to titles, people and reviews on our website open in the
 * app, and all others in the browser.
 */
export function useOpenArticleLink(): (url: string) => void {
  const navigation = useAppNavigation();
  return (url) => {
    if (!pushLinkedPage(url, navigation)) void openInAppBrowser(url);
  };
}

/** Opens the link's page in the app, on top of the article. Returns false if the app has no page for it. */
function pushLinkedPage(url: string, { push }: AppNavigation): boolean {
  if (!url.startsWith(config.WEB_SITE_ROOT)) return false;
  const [seoUrl] = url.split(/[?#]/);
  const [kind, key] = seoUrl.slice(config.WEB_SITE_ROOT.length).split('/');
  if (!key) return false;
  if (TITLE_PATHS.includes(kind)) push('MovieDetail', { seoUrl, contentType: kind, source: 'article' });
  else if (kind === 'people') push('CastDetail', { seoUrl, source: 'article' });
  else if (kind === 'review') push('ReviewDetails', { seoUrl });
  else return false;
  return true;
}
