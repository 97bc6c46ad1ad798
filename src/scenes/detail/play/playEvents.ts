import { logREAnalytics } from '@/account/engineEvents';
import { getFormattedMovieId } from '@/analytics/analyticsParams';
import { analyticsTracker } from '@/analytics/analyticsTracker';
import { trackSubscriptionStep } from '@/analytics/subscriptionJourney';
import type { EpisodeRecord, TitleRecord } from '@/constants/records';
import { firstShortEnough } from '@/utils/titleEvents';
import { getAllGenresNames, getPrimaryLanguage, titleId } from '@/utils/titleFacts';
import { getProviders, paidOrFree } from '@/utils/titleOffers';
import type { TitlePage } from '../titlePage';
import { providerNamesText } from '../titlePageEvents';

/** "S2E4" */
const episodeCode = ({ season_number, episode_number }: EpisodeRecord = {}) =>
  `S${season_number ?? ''}E${episode_number ?? ''}`;

const withoutTail = (text: string, length: number) => text.slice(0, -length);

/** What was started: "/show/Kadal/ZEE5/S1E2". Services cut long texts at the end, where the episode stands. */
export function playAction(title: TitleRecord, episode?: EpisodeRecord): string {
  const { content_type, name = '', where_to_watch } = title;
  const service = where_to_watch?.[0]?.provider?.name ?? '';
  const code = content_type === 'show' ? episodeCode(episode) : '';
  const path = (ofName: string, ofService: string) => `/${content_type}/${ofName}/${ofService}/${code}`;
  const shortName = name.slice(0, 25);
  return firstShortEnough(
    path(name, service),
    path(shortName, service),
    path(shortName, withoutTail(service, 10)),
  );
}

function playLabel(title: TitleRecord, cuts: number[]): string {
  const genres = getAllGenresNames(title).join(',');
  const path = (ofGenres: string) => `/${getPrimaryLanguage(title) ?? ''}/${ofGenres}/${paidOrFree(title)}`;
  return firstShortEnough(path(genres), ...cuts.map((cut) => path(withoutTail(genres, cut))));
}

export function trackPlay(page: TitlePage, title: TitleRecord, episode: number): void {
  if (!title.where_to_watch?.length) return;
  analyticsTracker.track('title_play', {
    eventAction: playAction(title, page.now().orderedEpisodes[episode]),
    eventLabel: playLabel(title, [10]),
    eventValue: '',
    strimzo_id: title.strimzo_id,
    previous_page_data: '',
  });
  logTitlePlay(page, title);
}

export function trackResume(page: TitlePage, title: TitleRecord): void {
  if (!title.where_to_watch?.length) return;
  const { orderedEpisodes, episodeIndex } = page.now();
  analyticsTracker.track('title_resume', {
    eventAction: playAction(title, orderedEpisodes[episodeIndex]),
    eventLabel: playLabel(title, [10, 20]),
    eventValue: title._id ?? '',
  });
  logTitlePlay(page, title);
}

const logTitlePlay = (page: TitlePage, title: TitleRecord) =>
  logREAnalytics('title_play', {
    name: title.name,
    title_name: title.name,
    title_id: titleId(title),
    formatted_id: getFormattedMovieId(title),
    content_type: title.content_type,
    page_name: page.routeName,
    event_category: 'title_play',
    event_action: 'play',
    event_label: `${title.content_type}/${title.name}/${paidOrFree(title)}/${providerNamesText(getProviders(title))}`,
    event_value: title._id ?? '',
  });

/** Somebody follows the offer of a plan. */
export function trackSubscribe(title: TitleRecord): void {
  const services = providerNamesText(getProviders(title));
  trackSubscriptionStep(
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
