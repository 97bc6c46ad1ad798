import dayjs from 'dayjs';
import { logREAnalytics, reportTitleEventToRecommender } from '@/account/recommendationEvents';
import { getCardPlanCoverage } from '@/account/plans/planCoverage';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { logTitleClick } from '@/components/title/logTitleClick';
import type { EpisodeRecord, TitleRecord, TrailerVideoRecord } from '@/constants/records';
import { getPlansOnSale } from '@/store/selectors';
import { store } from '@/store/store';
import { joinWithSlashes } from '@/utils/text';
import { getEventName, getTitleClickParams, getEventNameForAction } from '@/utils/title/titleEvents';
import { getAllGenresNames, getFirstGenre, getPrimaryLanguage, getTitleId } from '@/utils/title/titleFacts';
import { getPriceType, joinServiceNames } from '@/utils/title/watchOptions';
import { getContentTypeFromParams } from './titleParams';
import type { TitlePage } from './titlePage';

/** The page's name for the recommendation engine. */
const getPageName = (page: TitlePage) => page.routeName.toLowerCase();

const joinPath = (...parts: unknown[]) => joinWithSlashes('', ...parts);

export function reportTitleView(page: TitlePage, title: TitleRecord): void {
  const params = page.params();
  const { source = '', sourceWidget = '', VoiceKeywordSearch = '', VoiceKeywordproviders } = params;
  const pageName = getPageName(page);
  const pagePath = `${getContentTypeFromParams(params)}details`;
  void analyticsTracker.screenView(
    joinPath(pagePath, title.name, getPrimaryLanguage(title)),
    joinPath(
      pagePath,
      title.name,
      getFirstGenre(title),
      title.release_year,
      joinServiceNames(title),
      getTitleId(title),
      source,
      sourceWidget,
    ),
  );
  reportTitleEventToRecommender(
    'title_click',
    title,
    `${source.toLowerCase()}_${sourceWidget.replaceAll(' ', '_')}_${pageName}`,
  );

  if (source !== 'Search' || !VoiceKeywordproviders) return;
  logREAnalytics('voice_search_wtw_shown', getVoiceSearchParams(title, pageName, VoiceKeywordSearch));
}

const reportedParams = new WeakSet<object>();

/** Reports that a push notification or link has led to the title, but doesn't report it again if the page reloads. */
export function trackNotificationTitleClick(page: TitlePage, title: TitleRecord): void {
  // The next notification may open its title on the same page, with new parameters.
  const params = page.params();
  if (reportedParams.has(params)) return;
  reportedParams.add(params);
  const event = getEventNameForAction(title, 'click', { filmKinds: ['movie', 'short_film', 'documentary'] });
  const location = '/push_notification';
  analyticsTracker.track(event, {
    ...getTitleClickParams(title),
    eventValue: '',
    previous_page_data: location,
  });
  logTitleClick(event, title, { pageName: page.routeName, location });
}

/**
 * Reports a title that our plans should include, but that can't be played. Only reports titles released before today,
 * because newer ones may still become playable.
 */
export function reportIfUnplayable(title: TitleRecord, now = Date.now()): void {
  const isReleased = !!title.release_date && dayjs(title.release_date).isBefore(now, 'day');
  const { content_type, name, where_to_watch, episodes = [] } = title;
  const isPlayable = where_to_watch?.some(({ partner_title_id }) => partner_title_id);
  const { plansToBuy } = getCardPlanCoverage(title, [], getPlansOnSale(store.getState()));
  if (!isReleased || !plansToBuy.length || isPlayable) return;
  const isShow = content_type === 'show';
  analyticsTracker.track('title_playback_failed', {
    eventAction:
      joinPath(content_type, name, where_to_watch?.[0]?.provider?.name) +
      (isShow ? joinPath(formatSeasonAndEpisode(episodes[0])) : ''),
    eventLabel: joinPath(getPrimaryLanguage(title), getAllGenresNames(title).join(','), getPriceType(title)),
    eventValue: '',
    strimzo_id: title.strimzo_id,
  });
}

/** Returns "S2 : E4", or "S2" for an episode without a number. */
function formatSeasonAndEpisode(episode?: EpisodeRecord): string {
  if (!episode) return '';
  const season = `S${episode.season_number ?? ''}`;
  return episode.episode_number ? `${season} : E${episode.episode_number}` : season;
}

const getVoiceSearchParams = (title: TitleRecord, pageName: string, voice_input: string) => ({
  page_name: pageName,
  voice_input,
  content_type: title.content_type,
  keyword: title.name,
  event_location: pageName,
});

/**
 * Reports to the recommendation engine that the user has reacted to the title, or that a video is shown. `eventType` is
 * a value from `EVENT_TYPE`. After a voice search, this also sends "voice_search_trailer_played", even for reactions.
 */
export function logTitleActionEvent(page: TitlePage, title: TitleRecord, eventType: string): void {
  const { source, VoiceKeywordSearch } = page.params();
  const pageName = getPageName(page);
  reportTitleEventToRecommender(getEventName(title, eventType), title, pageName, {
    title_name: title.name,
    title_id: getTitleId(title),
    event_location: pageName,
  });
  if (source !== 'Search' || !VoiceKeywordSearch) return;
  logREAnalytics('voice_search_trailer_played', getVoiceSearchParams(title, pageName, VoiceKeywordSearch));
}

/** Reports that a video of the title is shown. The recommendation engine counts this as a click. */
export function logVideoClick(page: TitlePage, title: TitleRecord, video: TrailerVideoRecord): void {
  const pageName = getPageName(page);
  logREAnalytics(title.content_type === 'movie' ? 'movie_details_video_click' : 'show_details_video_click', {
    video_name: video.title,
    title_id: video._id,
    formatted_id: video._id,
    title_name: title.name,
    page_name: pageName,
    event_location: pageName,
  });
}
