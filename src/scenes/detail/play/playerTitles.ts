import type { TitlePageState } from '../titlePageState';

type Playing = Pick<TitlePageState, 'titleData' | 'orderedEpisodes' | 'episodeIndex'>;

/** "E3. " in front of an episode's name says what the code before it has said already. */
const EPISODE_NUMBER = /E(1\d|[1-9]). /;

/** In the player's bar: "Kadal • S1 : E3 - The Long Corridor". */
export function playerTitle({ titleData: { name = '' }, orderedEpisodes, episodeIndex }: Playing): string {
  const episode = orderedEpisodes[episodeIndex];
  if (!episode) return name;
  const { season_number = '', episode_number = '', name: ofEpisode = '' } = episode;
  return `${name} • S${season_number} : E${episode_number} - ${ofEpisode.replace(EPISODE_NUMBER, '')}`;
}

export function episodeLabel({ titleData, orderedEpisodes, episodeIndex }: Playing): string {
  const episode = orderedEpisodes[episodeIndex];
  if (!episode) return titleData.name ?? '';
  return `Season ${episode.season_number ?? ''} : Episode ${episode.episode_number ?? ''}`;
}
