import type { EpisodeRecord } from '@/constants/records';
import { getYearFromDate } from '@/utils/dates';
import { compareEpisodeNumbers } from '@/utils/title/episodeOrder';
import { uniqueBy } from '@/utils/values';

export type EpisodeFilterOption = { id: number; value: string | number };

/** Stands for the season of episodes without a season number. `Infinity` sorts them last. */
const NO_SEASON = Infinity;
export const getSeasonId = ({ season_number = NO_SEASON }: EpisodeRecord): number => season_number;

/** Returns the seasons in the order in which they first appear among the episodes. */
export const getSeasonOptions = (episodes: readonly EpisodeRecord[]): EpisodeFilterOption[] =>
  uniqueBy(episodes, getSeasonId)
    .map(getSeasonId)
    .map((id) => ({ id, value: id === NO_SEASON ? 'Other Episodes' : `Season ${id}` }));

/** Returns the years in which episodes aired, in the order in which they first appear among the episodes. */
export const getYearOptions = (episodes: readonly EpisodeRecord[]): EpisodeFilterOption[] =>
  uniqueBy(episodes, ({ air_date }) => getYearFromDate(air_date))
    .flatMap(({ air_date }) => getYearFromDate(air_date) ?? [])
    .map((value, id) => ({ id, value }));

/** The `seasonId` or `yearId` of a filter while no season or year is selected. */
export const NOT_SELECTED = -1;

/** Users filter by season or by year, but not by both, so at least one of the IDs is `NOT_SELECTED`. */
type EpisodeFilter = {
  seasonId: number;
  yearId: number;
  /** The current order. Choosing a season or year resets it, so that the first episode is at the top. */
  isDescending: boolean;
  /** The order that the next tap on the sort button applies. Choosing a season or year doesn't reset it. */
  isNextSortDescending: boolean;
};

export const createEpisodeFilter = (seasons: readonly EpisodeFilterOption[]): EpisodeFilter => ({
  seasonId: (seasons.find(({ id }) => id === 1) ?? seasons[0])?.id ?? NOT_SELECTED,
  yearId: NOT_SELECTED,
  isDescending: false,
  isNextSortDescending: true,
});

type EpisodeFilterEvent = { type: 'seasonChosen' | 'yearChosen'; id: number } | { type: 'sortPressed' };

export function episodeFilterReducer(filter: EpisodeFilter, event: EpisodeFilterEvent): EpisodeFilter {
  if (event.type === 'sortPressed') {
    const { isNextSortDescending } = filter;
    return { ...filter, isDescending: isNextSortDescending, isNextSortDescending: !isNextSortDescending };
  }
  // The user has tapped the placeholder, not a season or year.
  if (event.id === NOT_SELECTED) return filter;
  const [seasonId, yearId] =
    event.type === 'seasonChosen' ? [event.id, NOT_SELECTED] : [NOT_SELECTED, event.id];
  return { ...filter, seasonId, yearId, isDescending: false };
}

/** Returns the matching episodes, sorted by episode number, even if they are from different seasons. */
export function applyEpisodeFilter(
  episodes: readonly EpisodeRecord[],
  years: readonly EpisodeFilterOption[],
  { seasonId, yearId, isDescending }: EpisodeFilter,
): EpisodeRecord[] {
  const selectedYear = years.find(({ id }) => id === yearId)?.value;
  const direction = isDescending ? -1 : 1;
  return episodes
    .filter((episode) =>
      selectedYear === undefined
        ? getSeasonId(episode) === seasonId
        : getYearFromDate(episode.air_date) === selectedYear,
    )
    .sort((a, b) => direction * compareEpisodeNumbers(a, b));
}
