import { useImperativeHandle, useRef } from 'react';
import YoutubeIframe, { type YoutubeIframeRef } from 'react-native-youtube-iframe';
import { config } from './config';
import type { YouTubePlayerProps } from './YouTubePlayer';

export function YouTubePlayer(props: YouTubePlayerProps) {
  const { videoId, height, play, opacity, controls = true, ref, onReady, onChangeState, onError } = props;
  const player = useRef<YoutubeIframeRef>(null);
  useImperativeHandle(ref, () => ({
    videoUrl: async () => (await player.current?.getVideoUrl()) ?? '',
    duration: async () => (await player.current?.getDuration()) ?? 0,
    currentTime: async () => (await player.current?.getCurrentTime()) ?? 0,
    seek: (position) => player.current?.seekTo(position, true),
  }));

  return (
    <YoutubeIframe
      ref={player}
      {...(Array.isArray(videoId) ? { playList: videoId } : { videoId })}
      height={height}
      play={play}
      webViewStyle={{ opacity }}
      initialPlayerParams={{ controls, rel: false }}
      // YouTube only plays on a page that says where it belongs.
      useLocalHTML
      baseUrlOverride={config.WEB_SITE_ROOT}
      onReady={onReady}
      onChangeState={onChangeState}
      onError={onError}
    />
  );
}
