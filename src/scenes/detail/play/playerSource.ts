import type { TrailerVideoRecord } from '@/constants/records';
import { matchYoutubeURL } from '@/utils/urls';
import { partnerShowing, showingLink, findOnPageVideo } from '@/utils/title/showings';
import { sortTrailers } from '@/utils/title/trailers';
import type { TitlePageState } from '../titlePageState';

/** What is shown at the top of the page. */
export type PlayerSource =
  /** The app's own player, for streams and for trailers that are files. */
  | { kind: 'video' }
  /** `trailer` is undefined if the video is the title itself or an episode. */
  | { kind: 'youTube'; videoId: string; trailer?: TrailerVideoRecord }
  | { kind: 'still' };

type Playing = Pick<
  TitlePageState,
  'titleData' | 'isFullScreen' | 'episodeYoutubeId' | 'isVideoRefused' | 'videoMeta'
>;

/** Returns the free video at the top of the page. Videos that YouTube only plays on its own site are excluded. */
export const getTopVideo = ({ titleData, isVideoRefused }: Pick<Playing, 'titleData' | 'isVideoRefused'>) =>
  isVideoRefused ? undefined : findOnPageVideo(titleData);

export function getPlayerSource(playing: Playing): PlayerSource {
  const { titleData, isFullScreen, episodeYoutubeId, videoMeta } = playing;
  const { trailerUrl } = videoMeta;
  if (isFullScreen) return { kind: 'video' };
  if (episodeYoutubeId) return { kind: 'youTube', videoId: episodeYoutubeId };

  const ownVideo = matchYoutubeURL(showingLink(getTopVideo(playing) ?? {}));
  if (ownVideo) return { kind: 'youTube', videoId: ownVideo };

  if (trailerUrl && !matchYoutubeURL(trailerUrl)) return { kind: 'video' };
  const trailer = sortTrailers(titleData.videos_trailers).find((each) => matchYoutubeURL(each.video_url));
  const videoId = matchYoutubeURL(trailer?.video_url);
  if (videoId) return { kind: 'youTube', videoId, trailer };
  return { kind: partnerShowing(titleData) ? 'video' : 'still' };
}

/** Returns the URL of the trailer shown there. Free films and episodes aren't trailers. */
export function getPlayingTrailerUrl(playing: Playing): string | undefined {
  const source = getPlayerSource(playing);
  if (source.kind === 'youTube') return source.trailer?.video_url;
  return source.kind === 'video' ? playing.videoMeta.trailerUrl : undefined;
}
