import type { TrailerVideoRecord } from '@/constants/records';
import { matchYoutubeURL } from '@/utils/urls';
import {
  findActivePartnerOption,
  getWatchOptionLink,
  findEmbeddedVideoOption,
} from '@/utils/title/watchOptions';
import { sortTrailers } from '@/utils/title/trailers';
import type { TitlePageState } from '../titlePageState';

/** What is shown at the top of the page. */
export type PlayerSource =
  /** The app's own player, for streams and for trailers that are files. */
  | { kind: 'video' }
  /** `trailer` is undefined if the video is the title itself or an episode. */
  | { kind: 'youTube'; videoId: string; trailer?: TrailerVideoRecord }
  | { kind: 'still' };

type PlayerPageState = Pick<
  TitlePageState,
  'titleData' | 'isFullScreen' | 'episodeYoutubeId' | 'hasYouTubeFailed' | 'videoMeta'
>;

/** Returns the watch option of the free video at the top of the page, unless a YouTube video has failed there. */
export const getEmbeddedVideoOption = ({
  titleData,
  hasYouTubeFailed,
}: Pick<PlayerPageState, 'titleData' | 'hasYouTubeFailed'>) =>
  hasYouTubeFailed ? undefined : findEmbeddedVideoOption(titleData);

export function getPlayerSource(pageState: PlayerPageState): PlayerSource {
  const { titleData, isFullScreen, episodeYoutubeId, videoMeta } = pageState;
  const { trailerUrl } = videoMeta;
  if (isFullScreen) return { kind: 'video' };
  if (episodeYoutubeId) return { kind: 'youTube', videoId: episodeYoutubeId };

  const freeVideoId = matchYoutubeURL(getWatchOptionLink(getEmbeddedVideoOption(pageState) ?? {}));
  if (freeVideoId) return { kind: 'youTube', videoId: freeVideoId };

  if (trailerUrl && !matchYoutubeURL(trailerUrl)) return { kind: 'video' };
  const trailer = sortTrailers(titleData.videos_trailers).find(({ video_url }) => matchYoutubeURL(video_url));
  const videoId = matchYoutubeURL(trailer?.video_url);
  if (videoId) return { kind: 'youTube', videoId, trailer };
  return { kind: findActivePartnerOption(titleData) ? 'video' : 'still' };
}

/** Returns the URL of the trailer at the top of the page, or undefined if something else is shown there. */
export function getInlineTrailerUrl(pageState: PlayerPageState): string | undefined {
  const source = getPlayerSource(pageState);
  if (source.kind === 'youTube') return source.trailer?.video_url;
  return source.kind === 'video' ? pageState.videoMeta.trailerUrl : undefined;
}
