import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { EVENT_TYPE } from '@/constants/titleEventTypes';
import type { TitleRecord } from '@/constants/records';
import { color } from '@/theme/colors';
import { layout } from '@/theme/layout';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { matchYoutubeURL } from '@/utils/urls';
import { sortTrailers } from '@/utils/title/trailers';
import { useCanAutoplay } from '@/components/player/useCanAutoplay';
import { WebTrailerPlayer } from '@/components/player/WebTrailerPlayer';
import { YouTubeVideo } from '@/components/player/YouTubeVideo';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { reportQuickViewEvent } from './quickViewEvents';

type QuickViewTrailerAreaProps = {
  title: TitleRecord;
  /** Adds a margin, for the streaming calendar's sheet. */
  isInset: boolean;
};

/** The title's first trailer, or else its image. */
export function QuickViewTrailerArea({ title, isInset }: QuickViewTrailerAreaProps) {
  const trailer = sortTrailers(title.videos_trailers).at(0);
  const youTubeId = matchYoutubeURL(trailer?.video_url);
  const backdrop = title.s3_backdrop?.[0];
  return (
    <View style={isInset && styles.inset}>
      {trailer && !youTubeId ? (
        <WebTrailerPlayer videoUrl={trailer.video_url} />
      ) : (
        <View style={[styles.frame, isInset && styles.rounded]}>
          <PosterImage
            source={backdrop}
            width={layout.SCREEN_WIDTH - (isInset ? 2 * PAGE_MARGIN : 0)}
            height={trailer ? VIDEO_HEIGHT : IMAGE_HEIGHT}
            borderRadius={0}
          />
          {youTubeId && <YouTubeTrailer key={youTubeId} videoId={youTubeId} title={title} />}
        </View>
      )}
    </View>
  );
}

const VIDEO_HEIGHT = moderateScale(220);
/** The height of the image if the title has no trailer. */
const IMAGE_HEIGHT = moderateScale(250);

/** Covers the title's image once the video is ready. If the video can't be played, the image stays. */
function YouTubeTrailer({ videoId, title }: { videoId: string; title: TitleRecord }) {
  const canAutoplay = useCanAutoplay('Trailers');
  const [state, setState] = useState<'loading' | 'loaded' | 'failed'>('loading');
  // `title` changes when its full data arrives. Keep the first version, so that each trailer is reported only once.
  const [initialTitle] = useState(title);
  useEffect(() => reportQuickViewEvent(initialTitle, EVENT_TYPE.MOVIE_TRAILER_PLAY), [initialTitle]);
  if (state === 'failed') return null;
  return (
    <View style={StyleSheet.absoluteFill}>
      <YouTubeVideo
        videoId={videoId}
        height={VIDEO_HEIGHT}
        play={canAutoplay}
        // Android's web view sometimes crashes the app if it is fully opaque.
        opacity={state === 'loaded' ? 0.99 : 0}
        onReady={() => setState('loaded')}
        onError={() => setState('failed')}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  inset: { paddingTop: PAGE_MARGIN, paddingHorizontal: PAGE_MARGIN },
  frame: { overflow: 'hidden', backgroundColor: color.background },
  rounded: { borderRadius: moderateScale(10) },
});
