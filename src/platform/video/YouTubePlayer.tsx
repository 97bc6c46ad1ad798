import { useEffect, useImperativeHandle, useRef, type Ref } from 'react';
import { View } from 'react-native';
import { color } from '@/theme/colors';
import { isYouTubeId } from '@/utils/urls';
import { openYouTube } from '../browser/youTubeVideo';
import type { YouTubeState, YouTubeVideo } from './youTubeTypes';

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
  const video = useRef<YouTubeVideo>(undefined);
  const latest = useRef(props);
  useEffect(() => {
    latest.current = props;
  });

  useImperativeHandle(ref, () => ({
    duration: async () => video.current?.duration() ?? 0,
    currentTime: async () => video.current?.currentTime() ?? 0,
    seek: (position) => video.current?.seek(position),
  }));

  useEffect(() => {
    if (!isYouTubeId(videoId)) return latest.current.onError?.('invalid_parameter');
    let isOpen = true;
    const whileOpen =
      <Value extends unknown[]>(report: (...value: Value) => void) =>
      (...value: Value) => {
        if (isOpen) report(...value);
      };
    // Each video gets its own element, because the previous one is still closing while the next one opens.
    const place = document.createElement('div');
    place.style.height = '100%';
    (host.current as unknown as HTMLElement).replaceChildren(place);
    const opening = openYouTube(place, videoId, controls, {
      onReady: whileOpen(() => latest.current.onReady?.()),
      onChangeState: whileOpen((state) => latest.current.onChangeState?.(state)),
      onError: whileOpen((error) => latest.current.onError?.(error)),
    });
    void opening.then((opened) => {
      if (!isOpen) return;
      video.current = opened;
      if (latest.current.play) opened.play();
    });
    return () => {
      isOpen = false;
      video.current = undefined;
      void opening.then((opened) => opened.close());
    };
  }, [videoId, controls]);

  useEffect(() => {
    if (play) video.current?.play();
    else video.current?.pause();
  }, [play]);

  return <View ref={host} style={{ height, opacity, width: '100%', backgroundColor: color.ink }} />;
}
