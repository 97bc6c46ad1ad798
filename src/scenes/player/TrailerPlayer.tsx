import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { TrailerVideoRecord } from '@/constants/records';
import type { YouTubePlayerHandle } from '@/platform/video/YouTubePlayer';
import type { YouTubeState } from '@/platform/video/youTubeTypes';
import { color } from '@/theme/colors';
import { showErrorMessage } from '@/utils/flashMessages';
import { matchYoutubeURL } from '@/utils/urls';
import { VIDEO_UNAVAILABLE_MESSAGE } from '@/components/player/openPartnerApp';
import { useInlineVideoSize } from '@/components/player/useInlineVideoSize';
import { VideoPlayer } from '@/components/player/VideoPlayer';
import { YouTubeVideo } from '@/components/player/YouTubeVideo';
import { TrailerCountdown } from './TrailerCountdown';

type TrailerPlayerProps = {
  trailer: TrailerVideoRecord;
  /** Only affects YouTube videos. */
  play: boolean;
  /** Only affects videos that aren't on YouTube: plays them regardless of the autoplay settings. */
  ignoresAutoplaySettings: boolean;
  /** Only affects YouTube videos. */
  hasCountdown: boolean;
  onEnded: () => void;
};

export function TrailerPlayer({
  trailer,
  play,
  ignoresAutoplaySettings,
  hasCountdown,
  onEnded,
}: TrailerPlayerProps) {
  const player = useRef<YouTubePlayerHandle>(null);
  const [state, setState] = useState<YouTubeState>('unstarted');
  const { height } = useInlineVideoSize();
  const youTubeId = matchYoutubeURL(trailer.video_url);

  if (!youTubeId) {
    return (
      <VideoPlayer
        key={trailer.video_url}
        uri={trailer.video_url}
        videoMeta={{ posterUrl: trailer.thumbnail_url }}
        // Without this, the player treats the trailer as an episode.
        isMovie
        trailerAutoPlay={ignoresAutoplaySettings}
        onEnd={onEnded}
        onError={() => {
          showErrorMessage(VIDEO_UNAVAILABLE_MESSAGE);
          onEnded();
        }}
      />
    );
  }
  const handleStateChange = (nextState: YouTubeState) => {
    setState(nextState);
    if (nextState === 'ended') onEnded();
  };
  return (
    <View style={[styles.frame, { height }]}>
      <YouTubeVideo
        ref={player}
        videoId={youTubeId}
        height={height}
        play={play}
        // Android's web view sometimes crashes the app if it is fully opaque.
        opacity={0.99}
        onChangeState={handleStateChange}
        // Don't let a video that was removed from YouTube hold up the others.
        onError={onEnded}
      />
      {hasCountdown && state === 'playing' && <TrailerCountdown player={player} />}
    </View>
  );
}

const styles = StyleSheet.create({ frame: { backgroundColor: color.black } });
