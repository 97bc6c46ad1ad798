import { config } from '@/platform/config';
import { useAppNavigation, type AppNavigation } from '@/utils/appNavigation';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';

const TITLE_PATHS = ['movie', 'show', 'web-series', 'short-film', 'documentary', 'tv-shows'];

/** Returns a function that opens a link from an article: in the app if it has that page, or else on the web. */
export function useOpenArticleLink(): (address: string) => void {
  const navigation = useAppNavigation();
  return (address) => {
    if (!openInApp(address, navigation)) void openInAppBrowser(address);
  };
}

/** Pushes the page on top of the article. Returns false if the app has no such page. */
function openInApp(address: string, { push }: AppNavigation): boolean {
  if (!address.startsWith(config.WEB_SITE_ROOT)) return false;
  const [seoUrl] = address.split(/[?#]/);
  const [kind, key] = seoUrl.slice(config.WEB_SITE_ROOT.length).split('/');
  if (!key) return false;
  if (TITLE_PATHS.includes(kind)) push('MovieDetail', { seoUrl, contentType: kind, source: 'article' });
  else if (kind === 'people') push('CastDetail', { seoUrl, source: 'article' });
  else if (kind === 'review') push('ReviewDetails', { seoUrl });
  else return false;
  return true;
}
