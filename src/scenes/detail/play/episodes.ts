import type { EpisodeRecord, TitleRecord } from '@/constants/records';
import { readDate } from '@/constants/readDate';
import { DAY, isAhead } from '@/utils/dates';
import { byNumber } from '@/utils/title/episodeOrder';

const SINGLE_KINDS = ['movie', 'documentary', 'short_film'];

/** Whether the title is a single video. All others have episodes. */
export const isSinglePiece = (title: TitleRecord): boolean => SINGLE_KINDS.includes(title.content_type ?? '');

// Specials are season 0. Seasons without a valid number sort last.
const seasonPlace = ({ season_number: number }: EpisodeRecord) =>
  Number.isInteger(number) && number! >= 0 ? number! : Infinity;

const rising = (a: number, b: number) => (a === b ? 0 : a - b);

/** Returns the episodes in viewing order: by season, and then by episode. */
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

/** The longest break between two episodes of a season that is still running. */
const LONGEST_BREAK = 14 * DAY;

/** Whether another episode of the last season may follow: it is recent, and didn't come out all at once. */
function isStillOn(episodes: readonly EpisodeRecord[]): boolean {
  const last = episodes.at(-1);
  const season = episodes.filter(({ season_number }) => season_number === last?.season_number);
  const [begun, newest] = [season[0], last].map((episode) => readDate(episode?.air_date)?.getTime());
  if (!begun || !newest) return false;
  return (season.length === 1 || newest - begun >= DAY) && isAhead(newest + LONGEST_BREAK);
}

type Episodes = {
  orderedEpisodes: readonly EpisodeRecord[];
  /** IDs of episodes that the service already shows before their air date. */
  earlyIds: readonly string[];
};

/**
 * Returns the index of the episode to offer after this one: the next, or the first one after the last. Returns this one
 * while the next is still to come. Many servers only list episodes that are out.
 */
export function episodeAfter({ orderedEpisodes, earlyIds }: Episodes, index: number): number {
  const next = orderedEpisodes[index + 1];
  if (!next) return isStillOn(orderedEpisodes) ? index : 0;
  return isAhead(next.air_date) && !earlyIds.includes(next.strimzo_id ?? '') ? index : index + 1;
}
