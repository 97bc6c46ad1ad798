import type { EpisodeRecord, TitleRecord } from '@/constants/records';
import { isAhead } from '@/utils/dates';
import { byNumber } from '@/utils/title/episodeOrder';

const SINGLE_KINDS = ['movie', 'documentary', 'short_film'];

/** Whether the title is watched in one piece; all others have episodes. */
export const isSinglePiece = (title: TitleRecord): boolean => SINGLE_KINDS.includes(title.content_type ?? '');

// Specials are season 0. What has no proper number comes last.
const seasonPlace = ({ season_number: number }: EpisodeRecord) =>
  Number.isInteger(number) && number! >= 0 ? number! : Infinity;

const rising = (a: number, b: number) => (a === b ? 0 : a - b);

/** Viewing order: season by season, and within each by episode. */
export function groupEpisodesBySeason(episodes: readonly EpisodeRecord[] = []): EpisodeRecord[] {
  const seasons = new Map<number | undefined, EpisodeRecord[]>();
  for (const episode of episodes) {
    const season = seasons.get(episode.season_number);
    if (season) season.push(episode);
    else seasons.set(episode.season_number, [episode]);
  }
  return [...seasons.values()]
    .sort(([a], [b]) => rising(seasonPlace(a), seasonPlace(b)))
    .flatMap((season) => season.sort(byNumber));
}

/**
 * Which episode to offer to somebody who has seen this one: the next, and after the last one the first. While the next is
 * still to come, it stays this one.
 */
export function episodeAfter(episodes: readonly EpisodeRecord[], index: number): number {
  const next = (index + 1) % episodes.length;
  return isAhead(episodes[next]?.air_date) ? index : next;
}
