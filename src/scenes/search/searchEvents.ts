import { logREAnalytics, reportTitleEventToRecommender } from '@/account/recommendationEvents';
import { getFormattedMovieId } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import type { SearchResultItem } from '@/store/reducers/searchResults';
import { getTitleClickParams } from '@/utils/title/titleEvents';
import { lastQuery } from './lastQuery';

export const reportSearchView = (path: string) =>
  void analyticsTracker.screenView(`/search/${path}`, '/search');

const reportToRecommender = (event: string, routeName: string, details: Record<string, unknown> = {}) =>
  logREAnalytics(event, { page_name: routeName, event_location: routeName, ...details });

export function reportResultsShown(query: string, routeName: string): void {
  const { spoken, typed } = lastQuery;
  if (spoken) {
    analyticsTracker.track('voice_search_result_shown', { eventAction: spoken, eventLabel: spoken });
    reportToRecommender('voice_search_result_shown', routeName, { input: spoken, keyword: spoken });
  } else {
    analyticsTracker.track('search_usage', { eventAction: query });
    reportToRecommender('search_usage', routeName, { input: typed, keyword: typed });
  }
}

export function reportVoiceSearch(phrase: string, routeName: string): void {
  analyticsTracker.track('voice_search_usage', { eventAction: phrase, eventLabel: phrase });
  reportToRecommender('voice_search_usage', routeName, { voice_input: phrase, keyword: phrase });
}

export function reportUnrecognisedSpeech(routeName: string): void {
  analyticsTracker.track('voice_search_input_not_recognised');
  reportToRecommender('voice_search_input_not_recognised', routeName);
}

/** Reports the result's position, and what the user said or typed to find it. If they did neither, reports nothing. */
export function reportResultClick(item: SearchResultItem, index: number, routeName: string): void {
  const { spoken, typed } = lastQuery;
  const { name, content_type } = item;
  const position = index + 1;
  const formatted_id = getFormattedMovieId(toTitleRecord(item));
  if (spoken) {
    analyticsTracker.track('voice_search_result_click', {
      eventAction: spoken,
      eventLabel: spoken,
      eventValue: `/${content_type}/${position}`,
    });
    const details = { voice_input: spoken, keyword: name, position, section: content_type, formatted_id };
    reportToRecommender('voice_search_result_click', routeName, details);
  } else if (typed) {
    analyticsTracker.track('search_result_click', {
      eventAction: `/${typed}`,
      eventLabel: `/${name}/${content_type}`,
      eventValue: `/${position}`,
      formatted_id,
    });
    reportToRecommender('search_result_click', routeName, {
      keyword: typed,
      result_type: 'suggestion',
      position: String(position),
      name,
      formatted_id,
      section: content_type,
    });
  }
}

export function reportTitleOrMatchClick(
  event: 'movie_click' | 'show_click' | 'sports_click',
  item: SearchResultItem,
): void {
  const details =
    event === 'sports_click'
      ? `${item.format ?? ''},${item.sports_category ?? ''}`
      : item.genres?.map((genre) => (typeof genre === 'string' ? genre : genre.name)).join(',');
  // Some results only have the name of their language, not its record.
  const primary_language = item.primary_language ?? { name: item.language };
  analyticsTracker.track(event, {
    ...getTitleClickParams({ ...toTitleRecord(item), primary_language }, details ?? ''),
    eventValue: '',
    previous_page_data: `/search/${item.content_type}`,
  });
}

export function reportClickToRecommender(item: SearchResultItem, routeName: string): void {
  for (const event of ['title_click', 'search_title_click'])
    reportTitleEventToRecommender(event, toTitleRecord(item), routeName, { event_location: routeName });
}

/** Leaves out the genres, which may be names instead of records. The title page loads them itself. */
export const toTitleRecord = (item: SearchResultItem): TitleRecord => ({ ...item, genres: [] });
