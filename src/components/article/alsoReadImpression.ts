import { useRef } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { logREAnalytics } from '@/account/recommendationEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';

/** The article above the "Also read" list. These fields are reported when the user reaches the list. */
type CurrentArticle = {
  content_type?: string;
  /** Who chose the articles in the list: an algorithm ("algo-based") or our editors. */
  similar_news_type?: string;
  headline?: string;
  meta_title?: string;
  _id?: string;
  published_on?: string;
};

const orEmpty = (value?: string) => value ?? '';

export function createAlsoReadEvent(article: CurrentArticle, pageName: string) {
  const { content_type, similar_news_type, headline, meta_title, _id, published_on } = article;
  const isAlgorithmic = !similar_news_type || similar_news_type === 'algo-based';
  const source = isAlgorithmic ? 'algo' : 'editorial';
  const title = orEmpty(headline || meta_title);
  const details = {
    page_name: pageName,
    // The app doesn't measure the time, so it always reports 2 seconds.
    number_of_seconds: 2,
    title_name: isAlgorithmic ? title : orEmpty(headline),
    title_id: orEmpty(_id),
    published_date: orEmpty(published_on),
    source,
    section: orEmpty(content_type),
  };
  return {
    // Analytics distinguishes the two kinds of list by this spelling.
    eventAction: `${pageName}/${isAlgorithmic ? 'Alsoread' : 'AlsoRead'}`,
    eventLabel: [source, content_type, title, orEmpty(_id)].join('/'),
    details: isAlgorithmic ? { ...details, formatted_id: orEmpty(_id), event_location: pageName } : details,
  };
}

function reportAlsoReadImpression(article: CurrentArticle, pageName: string): void {
  if (!article.content_type) return;
  const { details, ...event } = createAlsoReadEvent(article, pageName);
  analyticsTracker.track('widget_impression', { ...event });
  logREAnalytics('also_read_impression', details);
}

const END_THRESHOLD = 20;

/** Returns a scroll handler that reports an impression each time the user reaches the list at the end of the page. */
export function useAlsoReadScrollHandler(article: CurrentArticle | undefined, pageName: string) {
  const wasAtEnd = useRef(false);
  return ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { layoutMeasurement, contentOffset, contentSize } = nativeEvent;
    const isAtEnd = layoutMeasurement.height + contentOffset.y >= contentSize.height - END_THRESHOLD;
    if (article && isAtEnd && !wasAtEnd.current) reportAlsoReadImpression(article, pageName);
    wasAtEnd.current = !!article && isAtEnd;
  };
}
