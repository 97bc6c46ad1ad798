import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { joinWithSlashes } from '@/utils/text';
import { getAllGenresNames, getPrimaryLanguage, getTitleId } from '@/utils/title/titleFacts';
import { NOT_SELECTED } from './episodeFilter';

const joinGenres = (title: TitleRecord) => getAllGenresNames(title).join(',');

export function reportAllEpisodesScreen(title: TitleRecord, source?: string): void {
  void analyticsTracker.screenView(
    joinWithSlashes('/seeall/episodes', title.name, getPrimaryLanguage(title)),
    joinWithSlashes('/seeall/episodes/', joinGenres(title), getTitleId(title), source),
  );
}

/** Reports what was selected before the user chose another season or year. */
const reportChoice = (event: string, previousChoice: string | number, title: TitleRecord) =>
  analyticsTracker.track(event, {
    eventAction: `${previousChoice}/showdetail`,
    eventLabel: joinWithSlashes(title.name, getPrimaryLanguage(title), joinGenres(title), title._id),
  });

const formatSeason = (seasonId: number) => (seasonId === NOT_SELECTED ? 'All seasons' : seasonId);

export const reportSeasonChoice = (title: TitleRecord, previousSeasonId: number) =>
  reportChoice('season_dropdown_episodes', formatSeason(previousSeasonId), title);

/** The event contains the position of the previously selected year in the list, not the year itself. */
export const reportYearChoice = (title: TitleRecord, previousYearId: number) =>
  reportChoice(
    'year_dropdown_episodes',
    previousYearId === NOT_SELECTED ? 'All Year' : previousYearId,
    title,
  );

export const reportSort = (seasonId: number, { isDescending }: { isDescending: boolean }) =>
  analyticsTracker.track('sort_episodes', {
    eventAction: `${formatSeason(seasonId)}/${isDescending ? 'desc' : 'asc'}`,
  });
