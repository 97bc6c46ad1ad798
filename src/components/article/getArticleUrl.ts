import { CONTENT_PUBLISHERS } from '@/constants/publishers';
import { config } from '@/platform/config';
import type { NewsItem } from '@/utils/articles';

/**
 * Returns the URL of the article's web page, or undefined if it has none. Links to our own site also say whether the
 * user is a subscriber.
 */
export function getArticleUrl(
  article: NewsItem,
  { isPremiumUser }: { isPremiumUser: boolean },
): string | undefined {
  const publisher = article.publisher ?? article.publisherName;
  if (publisher === CONTENT_PUBLISHERS.STRIMZO && article.permalink)
    return `${config.WEB_APP_BASE_URL_SUBS}/${article.permalink}/?isSubscribedFromApp=${isPremiumUser}`;
  return article.canonical_url;
}
