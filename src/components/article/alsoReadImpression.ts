import { useRef } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { logREAnalytics } from '@/account/engineEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';

/** What the "Also read" impression reports about the article above the rail. */
type CurrentArticle = {
  content_type?: string;
  /** Who chose the articles in the rail: "algo-based", or our editors. */
  similar_news_type?: string;
  headline?: string;
  meta_title?: string;
  _id?: string;
  published_on?: string;
};

const text = (value?: string) => value ?? '';

export function alsoReadEvent(article: CurrentArticle, pageName: string) {
  const { content_type, similar_news_type, headline, meta_title, _id, published_on } = article;
  const isByMachine = !similar_news_type || similar_news_type === 'algo-based';
  const source = isByMachine ? 'algo' : 'editorial';
  const name = text(headline || meta_title);
  const details = {
    page_name: pageName,
    number_of_seconds: 2,
    title_name: isByMachine ? name : text(headline),
    title_id: text(_id),
    published_date: text(published_on),
    source,
    section: text(content_type),
  };
  return {
    // Reports tell the two kinds of rail apart by this spelling.
    eventAction: `${pageName}/${isByMachine ? 'Alsoread' : 'AlsoRead'}`,
    eventLabel: [source, content_type, name, text(_id)].join('/'),
    details: isByMachine ? { ...details, formatted_id: text(_id), event_location: pageName } : details,
  };
}

function reportAlsoRead(article: CurrentArticle, pageName: string): void {
  if (!article.content_type) return;
  const { details, ...event } = alsoReadEvent(article, pageName);
  analyticsTracker.track('widget_impression', { ...event });
  logREAnalytics('also_read_impression', details);
}

const END_THRESHOLD = 20;

/** Returns a scroll handler that reports an impression each time the rail at the end of the page comes into view. */
export function useAlsoReadReport(article: CurrentArticle | undefined, pageName: string) {
  const wasAtEnd = useRef(false);
  return ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { layoutMeasurement, contentOffset, contentSize } = nativeEvent;
    const isAtEnd = layoutMeasurement.height + contentOffset.y >= contentSize.height - END_THRESHOLD;
    if (article && isAtEnd && !wasAtEnd.current) reportAlsoRead(article, pageName);
    wasAtEnd.current = !!article && isAtEnd;
  };
}
