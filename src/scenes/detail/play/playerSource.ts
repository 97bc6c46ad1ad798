import type { TrailerRecord } from '@/constants/records';
import { matchYoutubeURL } from '@/utils/webAddress';
import { partnerShowing } from '@/utils/title/showings';
import { trailersInOrder } from '@/utils/title/trailers';
import type { TitlePageState } from '../titlePageState';

/** What stands at the top of the page. */
export type PlayerSource =
  /** The app's own player, for streams and for trailers that are files. */
  | { kind: 'video' }
  /** With the trailer that it is, unless it is the title itself. */
  | { kind: 'youTube'; videoId: string; trailer?: TrailerRecord }
  | { kind: 'still' };

type Playing = Pick<TitlePageState, 'titleData' | 'isFullScreen' | 'episodeYoutubeId' | 'videoMeta'>;

export function playerSourceOf({
  titleData,
  isFullScreen,
  episodeYoutubeId,
  videoMeta: { trailerUrl },
}: Playing): PlayerSource {
  if (isFullScreen) return { kind: 'video' };
  if (episodeYoutubeId) return { kind: 'youTube', videoId: episodeYoutubeId };

  const isPartner = !!partnerShowing(titleData);
  const showing = titleData.where_to_watch?.find(({ provider }) => provider?.name === 'YouTube');
  const ownVideo = matchYoutubeURL(
    titleData.content_type === 'show' ? showing?.show_url : showing?.movie_url,
  );
  if (ownVideo && !isPartner) return { kind: 'youTube', videoId: ownVideo };

  if (trailerUrl && !matchYoutubeURL(trailerUrl)) return { kind: 'video' };
  const trailer = trailersInOrder(titleData.videos_trailers).find((each) => matchYoutubeURL(each.video_url));
  const videoId = matchYoutubeURL(trailer?.video_url);
  if (videoId) return { kind: 'youTube', videoId, trailer };
  return { kind: isPartner ? 'video' : 'still' };
}

/** The address of the trailer that stands there. A free film or episode is none. */
export function shownTrailer(playing: Playing): string | undefined {
  const source = playerSourceOf(playing);
  if (source.kind === 'youTube') return source.trailer?.video_url;
  return source.kind === 'video' ? playing.videoMeta.trailerUrl : undefined;
}
