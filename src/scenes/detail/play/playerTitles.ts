import type { TitlePageState } from '../titlePageState';

type Playing = Pick<TitlePageState, 'titleData' | 'orderedEpisodes' | 'episodeIndex'>;

/** The "E3. " before an episode's name, which repeats the code shown before it. */
const EPISODE_NUMBER = /^E\d+\. /;

const joinParts = (sign: string, ...parts: (string | false | undefined)[]) =>
  parts.filter(Boolean).join(sign);

/** In the player's bar: "Kadal • S1 : E3 - The Long Corridor". */
export function playerTitle({ titleData: { name = '' }, orderedEpisodes, episodeIndex }: Playing): string {
  const episode = orderedEpisodes[episodeIndex];
  if (!episode) return name;
  const { season_number, episode_number, name: ofEpisode = '' } = episode;
  const isNumbered = episode_number !== undefined;
  const code = joinParts(
    ' : ',
    season_number !== undefined && `S${season_number}`,
    isNumbered && `E${episode_number}`,
  );
  return `${name} • ${joinParts(' - ', code, isNumbered ? ofEpisode.replace(EPISODE_NUMBER, '') : ofEpisode)}`;
}

/** Returns "Season 1 : Episode 3" or, for a daily show, "Season 1 : Monday's Guests". */
export function episodeLabel({ titleData, orderedEpisodes, episodeIndex }: Playing): string {
  const episode = orderedEpisodes[episodeIndex];
  if (!episode) return titleData.name ?? '';
  const { season_number, episode_number, name } = episode;
  return joinParts(
    ' : ',
    season_number !== undefined && `Season ${season_number}`,
    episode_number === undefined ? name : `Episode ${episode_number}`,
  );
}
