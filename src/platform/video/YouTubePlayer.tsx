import { useEffect, useImperativeHandle, useRef, type Ref } from 'react';
import { View } from 'react-native';
import { color } from '@/theme/colors';
import { isYouTubeId } from '@/utils/urls';
import { openYouTubePlayer } from '../browser/youTubeVideo';
import type { YouTubeState, YouTubeVideoHandle } from './youTubeTypes';

export type YouTubePlayerHandle = {
  duration(): Promise<number>;
  currentTime(): Promise<number>;
  seek(position: number): void;
};

export type YouTubePlayerProps = {
  videoId: string;
  height: number;
  play: boolean;
  opacity?: number;
  controls?: boolean;
  ref?: Ref<YouTubePlayerHandle>;
  onReady?: () => void;
  onChangeState?: (state: YouTubeState) => void;
  onError?: (error: string) => void;
};

export function YouTubePlayer(props: YouTubePlayerProps) {
  const { videoId, height, play, opacity, controls = true, ref } = props;
  const host = useRef<View>(null);
  const video = useRef<YouTubeVideoHandle>(undefined);
  const latestProps = useRef(props);
  useEffect(() => {
    latestProps.current = props;
  });

  useImperativeHandle(ref, () => ({
    duration: async () => video.current?.duration() ?? 0,
    currentTime: async () => video.current?.currentTime() ?? 0,
    seek: (position) => video.current?.seek(position),
  }));

  useEffect(() => {
    if (!isYouTubeId(videoId)) return latestProps.current.onError?.('invalid_parameter');
    let isOpen = true;
    const whileOpen =
      <Args extends unknown[]>(callback: (...args: Args) => void) =>
      (...args: Args) => {
        if (isOpen) callback(...args);
      };
    // Each video needs its own element, because the previous player may close after the next one has opened.
    const container = document.createElement('div');
    container.style.height = '100%';
    (host.current as unknown as HTMLElement).replaceChildren(container);
    const videoPromise = openYouTubePlayer(container, {
      videoId,
      hasControls: controls,
      onReady: whileOpen(() => latestProps.current.onReady?.()),
      onChangeState: whileOpen((state) => latestProps.current.onChangeState?.(state)),
      onError: whileOpen((error) => latestProps.current.onError?.(error)),
    });
    void videoPromise.then((openedVideo) => {
      if (!isOpen) return;
      video.current = openedVideo;
      if (latestProps.current.play) openedVideo.play();
    });
    return () => {
      isOpen = false;
      video.current = undefined;
      void videoPromise.then((openedVideo) => openedVideo.close());
    };
  }, [videoId, controls]);

  useEffect(() => {
    if (play) video.current?.play();
    else video.current?.pause();
  }, [play]);

  return <View ref={host} style={{ height, opacity, width: '100%', backgroundColor: color.black }} />;
}
