import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { joinWithSlashes } from '@/utils/text';
import { getAllGenresNames, getPrimaryLanguage, titleId } from '@/utils/title/titleFacts';
import { NOT_SELECTED, type EpisodeChoice } from './episodeLists';

const genresOf = (title: TitleRecord) => getAllGenresNames(title).join(',');

export function reportEpisodeScreen(title: TitleRecord, source?: string): void {
  void analyticsTracker.screenView(
    joinWithSlashes('/seeall/episodes', title.name, getPrimaryLanguage(title)),
    joinWithSlashes('/seeall/episodes/', genresOf(title), titleId(title), source),
  );
}

// Events about a choice report the previous one.

const reportChoice = (event: string, before: string | number, title: TitleRecord) =>
  analyticsTracker.track(event, {
    eventAction: `${before}/showdetail`,
    eventLabel: joinWithSlashes(title.name, getPrimaryLanguage(title), genresOf(title), title._id),
  });

const seasonText = (season: number) => (season === NOT_SELECTED ? 'All seasons' : season);

export const reportSeasonChoice = (title: TitleRecord, before: number) =>
  reportChoice('season_dropdown_episodes', seasonText(before), title);

export const reportYearChoice = (title: TitleRecord, before: number) =>
  reportChoice('year_dropdown_episodes', before === NOT_SELECTED ? 'All Year' : before, title);

export const reportSort = ({ season, isNextDescending }: EpisodeChoice) =>
  analyticsTracker.track('sort_episodes', {
    eventAction: `${seasonText(season)}/${isNextDescending ? 'desc' : 'asc'}`,
  });
