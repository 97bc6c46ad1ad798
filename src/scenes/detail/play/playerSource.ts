import type { TrailerVideoRecord } from '@/constants/records';
import { matchYoutubeURL } from '@/utils/webAddress';
import { partnerShowing, showingLink, showingOnPage } from '@/utils/title/showings';
import { trailersInOrder } from '@/utils/title/trailers';
import type { TitlePageState } from '../titlePageState';

/** What stands at the top of the page. */
export type PlayerSource =
  /** The app's own player, for streams and for trailers that are files. */
  | { kind: 'video' }
  /** With the trailer that it is, unless it is the title itself. */
  | { kind: 'youTube'; videoId: string; trailer?: TrailerVideoRecord }
  | { kind: 'still' };

type Playing = Pick<
  TitlePageState,
  'titleData' | 'isFullScreen' | 'episodeYoutubeId' | 'isVideoRefused' | 'videoMeta'
>;

/** The free video that stands at the top of the page. One that YouTube plays on its own site alone does not. */
export const showingAtTop = ({ titleData, isVideoRefused }: Pick<Playing, 'titleData' | 'isVideoRefused'>) =>
  isVideoRefused ? undefined : showingOnPage(titleData);

export function playerSourceOf(playing: Playing): PlayerSource {
  const { titleData, isFullScreen, episodeYoutubeId, videoMeta } = playing;
  const { trailerUrl } = videoMeta;
  if (isFullScreen) return { kind: 'video' };
  if (episodeYoutubeId) return { kind: 'youTube', videoId: episodeYoutubeId };

  const ownVideo = matchYoutubeURL(showingLink(showingAtTop(playing) ?? {}));
  if (ownVideo) return { kind: 'youTube', videoId: ownVideo };

  if (trailerUrl && !matchYoutubeURL(trailerUrl)) return { kind: 'video' };
  const trailer = trailersInOrder(titleData.videos_trailers).find((each) => matchYoutubeURL(each.video_url));
  const videoId = matchYoutubeURL(trailer?.video_url);
  if (videoId) return { kind: 'youTube', videoId, trailer };
  return { kind: partnerShowing(titleData) ? 'video' : 'still' };
}

/** The address of the trailer that stands there. A free film or episode is none. */
export function shownTrailer(playing: Playing): string | undefined {
  const source = playerSourceOf(playing);
  if (source.kind === 'youTube') return source.trailer?.video_url;
  return source.kind === 'video' ? playing.videoMeta.trailerUrl : undefined;
}
