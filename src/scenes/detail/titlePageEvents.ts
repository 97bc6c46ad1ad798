import { logEngineEvent, logREAnalytics, logTitleEvent } from '@/account/engineEvents';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord, TrailerRecord, WhereToWatchEntry } from '@/constants/records';
import { getContentType, getEventName } from '@/utils/titleEvents';
import { getFirstGenre, getPrimaryLanguage, titleId } from '@/utils/titleFacts';
import { getProviders } from '@/utils/titleOffers';
import type { TitlePage } from './titlePage';

/** The page as the recommendation engine knows it. */
const placeOf = (page: TitlePage) => page.routeName.toLowerCase();

const pathOf = (...parts: (string | number | null | undefined)[]) =>
  parts.map((part) => `/${part ?? ''}`).join('');

export const providerNamesText = (offers: readonly WhereToWatchEntry[]): string =>
  offers.map(({ provider }) => provider?.name).join(',');

/** Reports that the title is on the screen. */
export function reportTitleView(page: TitlePage, title: TitleRecord): void {
  const { source = '', sourceWidget = '', format, contentType } = page.params();
  const { VoiceKeywordSearch = '', VoiceKeywordproviders } = page.params();
  const place = placeOf(page);
  const kind = `${getContentType(format || contentType)}details`;
  void analyticsTracker.screenView(
    pathOf(kind, title.name, getPrimaryLanguage(title)),
    pathOf(
      kind,
      title.name,
      getFirstGenre(title),
      title.release_year,
      providerNamesText(getProviders(title)),
      titleId(title),
      source,
      sourceWidget,
    ),
  );
  logTitleEvent(
    'title_click',
    title,
    `${source.toLowerCase()}_${sourceWidget.replaceAll(' ', '_')}_${place}`,
  );

  if (source !== 'Search' || !VoiceKeywordproviders) return;
  logEngineEvent('voice_search_wtw_shown', voiceDetails(title, place, VoiceKeywordSearch));
}

const voiceDetails = (title: TitleRecord, place: string, voice_input: string) => ({
  page_name: place,
  voice_input,
  content_type: title.content_type,
  keyword: title.name,
  event_location: place,
});

/** Tells the recommendation engine of a reaction, or of a trailer that plays. `kind` is one of `EVENT_TYPE`. */
export function logTitleActionEvent(page: TitlePage, title: TitleRecord, kind: string): void {
  const { source, VoiceKeywordSearch } = page.params();
  const place = placeOf(page);
  logTitleEvent(getEventName(title, kind), title, place, {
    title_name: title.name,
    title_id: titleId(title),
    event_location: place,
  });
  if (source !== 'Search' || !VoiceKeywordSearch) return;
  logEngineEvent('voice_search_trailer_played', voiceDetails(title, place, VoiceKeywordSearch));
}

/** Tells the recommendation engine that a video of the title is shown. */
export function logVideoClick(page: TitlePage, title: TitleRecord, video: TrailerRecord): void {
  const place = placeOf(page);
  logREAnalytics(title.content_type === 'movie' ? 'movie_details_video_click' : 'show_details_video_click', {
    video_name: video.title,
    title_id: video._id,
    formatted_id: video._id,
    title_name: title.name,
    page_name: place,
    event_location: place,
  });
}
