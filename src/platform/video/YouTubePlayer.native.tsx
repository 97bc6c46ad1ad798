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

  const [loads, loadAgain] = useReducer((count: number) => count + 1, 0);
  // The player can't change its controls, so it has to be recreated for that.
  const page = `${controls} ${loads}`;
  const readyPage = useRef<string>(undefined);
  // The player's page requests YouTube's script only once, and stays black without it.
  useAutoRetry(() => readyPage.current !== page && loadAgain());

  const isPlayable = isYouTubeId(videoId);
  const refuse = useEffectEvent(() => onError?.('invalid_parameter'));
  useEffect(() => {
    if (!isPlayable) refuse();
  }, [isPlayable]);

  if (!isPlayable) return <View style={{ height }} />;
  return (
    <YoutubeIframe
      key={page}
      ref={player}
      videoId={videoId}
      height={height}
      play={play}
      webViewStyle={{ opacity }}
      initialPlayerParams={{ controls, rel: false }}
      // YouTube only plays on pages that identify their site.
      useLocalHTML
      baseUrlOverride={config.WEB_SITE_ROOT}
      onReady={() => {
        readyPage.current = page;
        onReady?.();
      }}
      onChangeState={onChangeState}
      onError={onError}
    />
  );
}
