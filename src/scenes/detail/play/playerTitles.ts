import type { TitlePageState } from '../titlePageState';

type CurrentVideoState = Pick<TitlePageState, 'titleData' | 'orderedEpisodes' | 'episodeIndex'>;

/** Some episode names start with "E3. ". The player already shows the number. */
const EPISODE_NUMBER_PREFIX = /^E\d+\. /;

const joinParts = (separator: string, ...parts: (string | false | undefined)[]) =>
  parts.filter(Boolean).join(separator);

/** Returns the title in the player's bar: "Kadal • S1 : E3 - The Long Corridor". */
export function playerTitle({
  titleData: { name = '' },
  orderedEpisodes,
  episodeIndex,
}: CurrentVideoState): string {
  const episode = orderedEpisodes[episodeIndex];
  if (!episode) return name;
  const { season_number, episode_number, name: episodeName = '' } = episode;
  const isNumbered = episode_number !== undefined;
  const code = joinParts(
    ' : ',
    season_number !== undefined && `S${season_number}`,
    isNumbered && `E${episode_number}`,
  );
  return `${name} • ${joinParts(' - ', code, isNumbered ? episodeName.replace(EPISODE_NUMBER_PREFIX, '') : episodeName)}`;
}

/** Returns "Season 1 : Episode 3" or, for a daily show, "Season 1 : Monday's Guests". For a film, returns its name. */
export function getEpisodeLabel({ titleData, orderedEpisodes, episodeIndex }: CurrentVideoState): string {
  const episode = orderedEpisodes[episodeIndex];
  if (!episode) return titleData.name ?? '';
  const { season_number, episode_number, name } = episode;
  return joinParts(
    ' : ',
    season_number !== undefined && `Season ${season_number}`,
    episode_number === undefined ? name : `Episode ${episode_number}`,
  );
}
