import type { EpisodeRecord } from '@/constants/records';
import { getYearFromDate } from '@/utils/dates';
import { byNumber } from '@/utils/title/episodeOrder';
import { firstOfEach } from '@/utils/values';

/** A season or a year that somebody can choose. */
export type EpisodeOption = { id: number; value: string | number };

/** Stands for the season of episodes that have none where others do. They come last. */
const NO_SEASON = Infinity;
export const seasonOf = ({ season_number = NO_SEASON }: EpisodeRecord): number => season_number;

/** The seasons in the order in which the episodes name them. */
export const seasonOptions = (episodes: readonly EpisodeRecord[]): EpisodeOption[] =>
  firstOfEach(episodes, seasonOf)
    .map(seasonOf)
    .map((id) => ({ id, value: id === NO_SEASON ? 'Other Episodes' : `Season ${id}` }));

/** The years in which episodes were aired, in the order of the list. */
export const yearOptions = (episodes: readonly EpisodeRecord[]): EpisodeOption[] =>
  firstOfEach(episodes, ({ air_date }) => getYearFromDate(air_date))
    .flatMap(({ air_date }) => getYearFromDate(air_date) ?? [])
    .map((value, id) => ({ id, value }));

/** Stands in a list for "none of them". */
export const NONE = -1;

/** Either a season is chosen or a year, by its id among the options. */
export type EpisodeChoice = {
  season: number;
  year: number;
  /** The order in which the episodes show. A new choice begins with the first episode. */
  isDescending: boolean;
  /** What the next press of the sort button brings; it goes by turns. */
  isNextDescending: boolean;
};

export const choiceAtStart = (seasons: readonly EpisodeOption[]): EpisodeChoice => ({
  season: (seasons.find(({ id }) => id === 1) ?? seasons[0])?.id ?? NONE,
  year: NONE,
  isDescending: false,
  isNextDescending: true,
});

type ChoiceEvent = { type: 'seasonChosen' | 'yearChosen'; id: number } | { type: 'sortPressed' };

export function choiceAfter(choice: EpisodeChoice, event: ChoiceEvent): EpisodeChoice {
  if (event.type === 'sortPressed') {
    const { isNextDescending } = choice;
    return { ...choice, isDescending: isNextDescending, isNextDescending: !isNextDescending };
  }
  // "None of them" is on offer where nothing is chosen anyway.
  if (event.id === NONE) return choice;
  const [season, year] = event.type === 'seasonChosen' ? [event.id, NONE] : [NONE, event.id];
  return { ...choice, season, year, isDescending: false };
}

/** The episodes that a choice leaves, by their number. */
export function chosenEpisodes(
  episodes: readonly EpisodeRecord[],
  years: readonly EpisodeOption[],
  { season, year, isDescending }: EpisodeChoice,
): EpisodeRecord[] {
  const chosenYear = years.find(({ id }) => id === year)?.value;
  const direction = isDescending ? -1 : 1;
  return episodes
    .filter((episode) =>
      chosenYear === undefined
        ? seasonOf(episode) === season
        : getYearFromDate(episode.air_date) === chosenYear,
    )
    .sort((a, b) => direction * byNumber(a, b));
}
