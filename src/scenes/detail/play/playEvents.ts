import { logREAnalytics } from '@/account/recommendationEvents';
import { getFormattedMovieId } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { reportSubscriptionStep } from '@/analytics/subscriptionJourney';
import { getPlayEventAction, getPlayEventLabel } from '@/components/player/playPaths';
import type { EpisodeRecord, TitleRecord } from '@/constants/records';
import { getAllGenresNames, getTitleId } from '@/utils/title/titleFacts';
import { getPriceType, joinServiceNames } from '@/utils/title/watchOptions';
import type { TitlePage } from '../titlePage';

/** Returns a code such as "S2E4". */
const formatEpisodeCode = ({ season_number, episode_number }: EpisodeRecord = {}) =>
  `S${season_number ?? ''}E${episode_number ?? ''}`;

const joinGenres = (title: TitleRecord) => getAllGenresNames(title).join(',');

/** For a series, the event action ends with the episode. */
const getEventActionWithEpisode = (title: TitleRecord, episode?: EpisodeRecord) =>
  getPlayEventAction(title, title.content_type === 'show' ? formatEpisodeCode(episode) : '');

export function reportPlay(page: TitlePage, title: TitleRecord, episodeIndex: number): void {
  if (!title.where_to_watch?.length) return;
  analyticsTracker.track('title_play', {
    eventAction: getEventActionWithEpisode(title, page.getState().orderedEpisodes[episodeIndex]),
    eventLabel: getPlayEventLabel('title_play', title, joinGenres(title)),
    eventValue: '',
    strimzo_id: title.strimzo_id,
    previous_page_data: '',
  });
  logTitlePlay(page, title);
}

export function reportResume(page: TitlePage, title: TitleRecord): void {
  if (!title.where_to_watch?.length) return;
  const { orderedEpisodes, episodeIndex } = page.getState();
  analyticsTracker.track('title_resume', {
    eventAction: getEventActionWithEpisode(title, orderedEpisodes[episodeIndex]),
    eventLabel: getPlayEventLabel('title_resume', title, joinGenres(title)),
    eventValue: title._id ?? '',
  });
  logTitlePlay(page, title);
}

const logTitlePlay = (page: TitlePage, title: TitleRecord) =>
  logREAnalytics('title_play', {
    name: title.name,
    title_name: title.name,
    title_id: getTitleId(title),
    formatted_id: getFormattedMovieId(title),
    content_type: title.content_type,
    page_name: page.routeName,
    event_category: 'title_play',
    event_action: 'play',
    event_label: `${title.content_type}/${title.name}/${getPriceType(title)}/${joinServiceNames(title)}`,
    event_value: title._id ?? '',
  });

export function reportSubscribeClick(title: TitleRecord): void {
  const services = joinServiceNames(title);
  reportSubscriptionStep(
    'subscription_journey_started',
    title.content_type === 'movie' ? 'moviedetails' : 'showdetails',
    { eventLabel: `/${title.name ?? ''}/${services}`, eventValue: title.strimzo_id ?? '' },
  );
  logREAnalytics('subscription_journey_started', {
    event_category: 'subscription_journey_started',
    event_action: 'subscribe_click',
    event_label: `${title.content_type}/${title.name}/${services}`,
    event_value: title._id ?? '',
    formatted_id: getFormattedMovieId(title),
  });
}
