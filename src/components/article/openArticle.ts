import { logREAnalytics } from '@/account/recommendationEvents';
import { getUserSubscription } from '@/account/plans/subscriptionService';
import { openInAppBrowser } from '@/components/ui/openInAppBrowser';
import type { NewsItem } from '@/utils/articles';
import { getArticleUrl } from './getArticleUrl';

type ClickLocation = { page_name: string; event_location: string };

export const reportArticleClick = (
  event: string,
  strimzo_id: string | undefined,
  location: ClickLocation,
  title_strimzo_id = strimzo_id,
) => logREAnalytics(event, { strimzo_id, formatted_id: strimzo_id, ...location, title_strimzo_id });

/** Opens the article's web page. Returns false if it has none, so that the caller can open the article in the app. */
export async function openArticleInBrowser(article: NewsItem): Promise<boolean> {
  const url = getArticleUrl(article, { isPremiumUser: !!(await getUserSubscription()) });
  if (url) void openInAppBrowser(url);
  return !!url;
}
