import { analyticsTracker } from '@/analytics/analyticsTracker';
import type { TitleRecord } from '@/constants/records';
import { asPath } from '@/utils/text';
import { getAllGenresNames, getPrimaryLanguage, titleId } from '@/utils/title/titleFacts';
import { NONE, type EpisodeChoice } from './episodeLists';

const genresOf = (title: TitleRecord) => getAllGenresNames(title).join(',');

export function reportEpisodeScreen(title: TitleRecord, source?: string): void {
  void analyticsTracker.screenView(
    asPath('/seeall/episodes', title.name, getPrimaryLanguage(title)),
    asPath('/seeall/episodes/', genresOf(title), titleId(title), source),
  );
}

// Events about a choice report the previous one.

const reportChoice = (event: string, before: string | number, title: TitleRecord) =>
  analyticsTracker.track(event, {
    eventAction: `${before}/showdetail`,
    eventLabel: asPath(title.name, getPrimaryLanguage(title), genresOf(title), title._id),
  });

const seasonText = (season: number) => (season === NONE ? 'All seasons' : season);

export const reportSeasonChoice = (title: TitleRecord, before: number) =>
  reportChoice('season_dropdown_episodes', seasonText(before), title);

export const reportYearChoice = (title: TitleRecord, before: number) =>
  reportChoice('year_dropdown_episodes', before === NONE ? 'All Year' : before, title);

export const reportSort = ({ season, isNextDescending }: EpisodeChoice) =>
  analyticsTracker.track('sort_episodes', {
    eventAction: `${seasonText(season)}/${isNextDescending ? 'desc' : 'asc'}`,
  });
