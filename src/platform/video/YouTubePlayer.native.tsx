import { useEffect, useEffectEvent, useImperativeHandle, useReducer, useRef } from 'react';
import { View } from 'react-native';
import YoutubeIframe, { type YoutubeIframeRef } from 'react-native-youtube-iframe';
import { isYouTubeId } from '@/utils/urls';
import { config } from '../config';
import { useAutoRetry } from '../useLoad';
import type { YouTubePlayerProps } from './YouTubePlayer';

export function YouTubePlayer(props: YouTubePlayerProps) {
  const { videoId, height, play, opacity, controls = true, ref, onReady, onChangeState, onError } = props;
  const player = useRef<YoutubeIframeRef>(null);
  useImperativeHandle(ref, () => ({
    duration: async () => (await player.current?.getDuration()) ?? 0,
    currentTime: async () => (await player.current?.getCurrentTime()) ?? 0,
    seek: (position) => player.current?.seekTo(position, true),
  }));

  const [attempt, reload] = useReducer((count: number) => count + 1, 0);
  // The player can't show or hide its controls later, so a new key recreates it.
  const playerKey = `${controls} ${attempt}`;
  const readyPlayerKey = useRef<string>(undefined);
  // The player only requests YouTube's script once, and stays black if that fails, so recreate it.
  useAutoRetry(() => readyPlayerKey.current !== playerKey && reload());

  const hasValidId = isYouTubeId(videoId);
  const notifyInvalidId = useEffectEvent(() => onError?.('invalid_parameter'));
  useEffect(() => {
    if (!hasValidId) notifyInvalidId();
  }, [hasValidId]);

  if (!hasValidId) return <View style={{ height }} />;
  return (
    <YoutubeIframe
      key={playerKey}
      ref={player}
      videoId={videoId}
      height={height}
      play={play}
      webViewStyle={{ opacity }}
      initialPlayerParams={{ controls, rel: false }}
      // YouTube only plays videos on pages that have the URL of a website.
      useLocalHTML
      baseUrlOverride={config.WEB_SITE_ROOT}
      onReady={() => {
        readyPlayerKey.current = playerKey;
        onReady?.();
      }}
      onChangeState={onChangeState}
      onError={onError}
    />
  );
}
