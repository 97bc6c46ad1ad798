import type { EpisodeRecord } from '@/constants/records';
import { getYearFromDate } from '@/utils/dates';

/** A season or a year that somebody can choose. */
export type EpisodeOption = { id: number; value: string | number };

/** The first entry of every kind. */
function firstOfEach<Entry>(list: readonly Entry[], kindOf: (entry: Entry) => unknown): Entry[] {
  const seen = new Set<unknown>();
  return list.filter((entry) => {
    const kind = kindOf(entry);
    return !seen.has(kind) && seen.add(kind);
  });
}

/** The seasons in the order in which the episodes name them. */
export const seasonOptions = (episodes: readonly EpisodeRecord[]): EpisodeOption[] =>
  firstOfEach(episodes, ({ season_number }) => season_number).flatMap(({ season_number }) =>
    season_number === undefined ? [] : { id: season_number, value: `Season ${season_number}` },
  );

/** The years in which episodes were aired, in the order of the list. */
export const yearOptions = (episodes: readonly EpisodeRecord[]): EpisodeOption[] =>
  firstOfEach(episodes, ({ air_date }) => getYearFromDate(air_date))
    .flatMap(({ air_date }) => getYearFromDate(air_date) ?? [])
    .map((value, id) => ({ id, value }));
