import { memo, useImperativeHandle, useState, type Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import { VideoSurface } from '@/platform/VideoSurface';
import { color } from '@/theme/colors';
import { Scale } from '@/theme/scale';
import type { VideoPlayerHandle, VideoPlayerProps } from './playerTypes';

export const VIDEO_PLAYER_HEIGHT = (Scale.screenWidth * 9) / 16;
const INLINE = { width: Scale.screenWidth, height: VIDEO_PLAYER_HEIGHT };

/** Plays a trailer inline, and the title itself in full screen. */
export const VideoPlayer = memo(function VideoPlayer({
  ref,
  ...props
}: VideoPlayerProps & { ref?: Ref<VideoPlayerHandle> }) {
  const { uri, videoMeta = {}, playerSize = INLINE } = props;
  const [isPaused, setPaused] = useState(!props.trailerAutoPlay);
  useImperativeHandle(ref, () => ({ onPlayPause: setPaused }));
  return (
    <View style={[styles.box, playerSize]}>
      {!!uri && !props.isLoading && (
        <VideoSurface
          uri={uri}
          poster={videoMeta.posterUrl}
          paused={isPaused}
          onLoad={props.onVideoLoad}
          style={StyleSheet.absoluteFill}
        />
      )}
    </View>
  );
});

const styles = StyleSheet.create({ box: { backgroundColor: color.ink, overflow: 'hidden' } });
