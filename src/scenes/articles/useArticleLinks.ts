import { config } from '@/platform/config';
import { useAppNavigation, type AppNavigation } from '@/utils/appNavigation';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';

const TITLES = ['movie', 'show', 'web-series', 'short-film', 'documentary', 'tv-shows'];

/** Opens a link in the text of an article: in the app where it has that page, and on the web otherwise. */
export function useArticleLinks(): (address: string) => void {
  const navigation = useAppNavigation();
  return (address) => {
    if (!openInApp(address, navigation)) void openInAppBrowser(address);
  };
}

/** On top of the article, to which the way back leads. */
function openInApp(address: string, { push }: AppNavigation): boolean {
  if (!address.startsWith(config.WEB_SITE_ROOT)) return false;
  const [seoUrl] = address.split(/[?#]/);
  const [kind, key] = seoUrl.slice(config.WEB_SITE_ROOT.length).split('/');
  if (!key) return false;
  if (TITLES.includes(kind)) push('MovieDetail', { seoUrl, contentType: kind, source: 'article' });
  else if (kind === 'people') push('CastDetail', { seoUrl, source: 'article' });
  else if (kind === 'review') push('ReviewDetails', { seoUrl });
  else return false;
  return true;
}
