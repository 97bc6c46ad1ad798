import type { EpisodeRecord, TitleRecord } from '@/constants/records';
import { readDate } from '@/constants/readDate';
import { DAY, isAhead } from '@/utils/dates';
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

/** Nobody waits longer for the next episode of a season that is still on. */
const LONGEST_BREAK = 14 * DAY;

/** Whether the last season has not come all at once, and is so new that another episode may follow. */
function isStillOn(episodes: readonly EpisodeRecord[]): boolean {
  const last = episodes.at(-1);
  const season = episodes.filter(({ season_number }) => season_number === last?.season_number);
  const [begun, newest] = [season[0], last].map((episode) => readDate(episode?.air_date)?.getTime());
  if (!begun || !newest) return false;
  return (season.length === 1 || newest - begun >= DAY) && isAhead(newest + LONGEST_BREAK);
}

type Episodes = {
  orderedEpisodes: readonly EpisodeRecord[];
  /** Those that are still to air, and that the service shows already. */
  earlyIds: readonly string[];
};

/**
 * Which episode to offer to somebody who has seen this one: the next, and after the last one the first. While the next is
 * still to come, it stays this one; many servers list an episode only when it is out.
 */
export function episodeAfter({ orderedEpisodes, earlyIds }: Episodes, index: number): number {
  const next = orderedEpisodes[index + 1];
  if (!next) return isStillOn(orderedEpisodes) ? index : 0;
  return isAhead(next.air_date) && !earlyIds.includes(next.strimzo_id ?? '') ? index : index + 1;
}
