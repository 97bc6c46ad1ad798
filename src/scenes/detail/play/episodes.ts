import type { EpisodeRecord, TitleRecord } from '@/constants/records';
import { parseDate } from '@/constants/parseDate';
import { DAY, isInFuture } from '@/utils/dates';
import { compareEpisodeNumbers } from '@/utils/title/episodeOrder';

const SINGLE_VIDEO_TYPES = ['movie', 'documentary', 'short_film'];

/** Whether the title is a single video, such as a film. All other titles have episodes. */
export const isSingleVideo = (title: TitleRecord): boolean =>
  SINGLE_VIDEO_TYPES.includes(title.content_type ?? '');

// Specials are season 0. Seasons without a valid number sort last.
const getSeasonSortKey = ({ season_number: number }: EpisodeRecord) =>
  Number.isInteger(number) && number! >= 0 ? number! : Infinity;

// `a - b` alone would be NaN for two infinite keys.
const compareSortKeys = (a: number, b: number) => (a === b ? 0 : a - b);

/** Returns a single list of the episodes in viewing order: by season, and then by episode. */
export function groupEpisodesBySeason(episodes: readonly EpisodeRecord[] = []): EpisodeRecord[] {
  const seasons = new Map<number | undefined, EpisodeRecord[]>();
  for (const episode of episodes) {
    const season = seasons.get(episode.season_number);
    if (season) season.push(episode);
    else seasons.set(episode.season_number, [episode]);
  }
  return [...seasons.values()]
    .sort(([a], [b]) => compareSortKeys(getSeasonSortKey(a), getSeasonSortKey(b)))
    .flatMap((season) => season.sort(compareEpisodeNumbers));
}

/** The longest break between two episodes of a season that is still running. */
const MAX_EPISODE_GAP = 14 * DAY;

/** Whether another episode may follow: the last one is recent, and didn't come out together with its whole season. */
function isStillAiring(episodes: readonly EpisodeRecord[]): boolean {
  const last = episodes.at(-1);
  const season = episodes.filter(({ season_number }) => season_number === last?.season_number);
  const [firstAiredAt, lastAiredAt] = [season[0], last].map((episode) =>
    parseDate(episode?.air_date)?.getTime(),
  );
  if (!firstAiredAt || !lastAiredAt) return false;
  return (
    (season.length === 1 || lastAiredAt - firstAiredAt >= DAY) && isInFuture(lastAiredAt + MAX_EPISODE_GAP)
  );
}

type EpisodeList = {
  orderedEpisodes: readonly EpisodeRecord[];
  /** IDs of episodes that the service already shows before their air date. */
  earlyEpisodeIds: readonly string[];
};

/**
 * Returns the index of the episode to offer after the one at `index`: the next episode, or the first one at the end of
 * the series. Returns `index` itself if the next episode isn't out yet, whether the server lists it or not.
 */
export function getNextEpisodeIndex(
  { orderedEpisodes, earlyEpisodeIds }: EpisodeList,
  index: number,
): number {
  const next = orderedEpisodes[index + 1];
  if (!next) return isStillAiring(orderedEpisodes) ? index : 0;
  return isInFuture(next.air_date) && !earlyEpisodeIds.includes(next.strimzo_id ?? '') ? index : index + 1;
}
