import { createElement, useEffect, useImperativeHandle, useRef, type Ref } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { color } from '@/theme/colors';
import { logIfBug } from '@/utils/caughtErrors';
import { openStream, type VideoStream } from '../browser/videoStream';
import type { SubtitleFile, TrackChoice, VideoLoad, VideoProtection } from './videoTypes';

export type * from './videoTypes';

type VideoProgress = { currentTime: number; playableDuration: number };

export type VideoSurfaceHandle = {
  /** In seconds. A tolerance of 0 asks for exactly this position. */
  seek(position: number, tolerance?: number): void;
};

export type VideoSurfaceProps = {
  uri: string;
  paused: boolean;
  poster?: string;
  protection?: VideoProtection;
  subtitles?: SubtitleFile[];
  selectedSubtitle?: TrackChoice;
  selectedAudio?: TrackChoice;
  /** Room for controls below the subtitles, in points. */
  subtitlePadding?: number;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<VideoSurfaceHandle>;
  onLoadStart?: () => void;
  onLoad?: (load: VideoLoad) => void;
  onProgress?: (progress: VideoProgress) => void;
  onSeek?: (position: number) => void;
  onBuffer?: (isBuffering: boolean) => void;
  onEnd?: () => void;
  /** Called with the platform's own message, if it has any. */
  onError?: (message?: string) => void;
};

export function VideoSurface(props: VideoSurfaceProps) {
  const { uri, protection, subtitles, paused, poster, selectedSubtitle, selectedAudio, style, ref } = props;
  const video = useRef<HTMLVideoElement>(null);
  const stream = useRef<VideoStream>(undefined);
  const isSeeking = useRef(false);
  const latest = useRef(props);
  useEffect(() => {
    latest.current = props;
  });

  useImperativeHandle(ref, () => ({
    seek: (position) => {
      if (!video.current) return;
      isSeeking.current = true;
      video.current.currentTime = position;
    },
  }));

  // Callers create new records on each render. Only different contents mean a different stream.
  const source = JSON.stringify({ uri, protection, subtitles });
  useEffect(() => {
    if (!video.current) return;
    latest.current.onLoadStart?.();
    const opened = openStream(video.current, JSON.parse(source), {
      onLoad: (load) => {
        opened.choose(latest.current.selectedAudio, latest.current.selectedSubtitle);
        // Loading a stream pauses the element, even if it was told to play.
        if (!latest.current.paused) void playAloudOrMuted(video.current);
        latest.current.onLoad?.(load);
      },
      onError: (message) => latest.current.onError?.(message),
    });
    stream.current = opened;
    return () => {
      stream.current = undefined;
      opened.close();
    };
  }, [source]);

  useEffect(() => {
    stream.current?.choose(selectedAudio, selectedSubtitle);
  }, [selectedAudio, selectedSubtitle]);

  useEffect(() => {
    if (paused) video.current?.pause();
    else void playAloudOrMuted(video.current);
  }, [paused]);

  useEffect(() => {
    const timer = setInterval(() => {
      const element = video.current;
      if (element && !element.paused && !element.ended) latest.current.onProgress?.(progressOf(element));
    }, 250);
    return () => clearInterval(timer);
  }, []);

  return (
    <View style={[styles.surface, style]}>
      {!!props.subtitlePadding &&
        createElement(
          'style',
          null,
          `video::-webkit-media-text-track-container { transform: translateY(-${props.subtitlePadding}px) }`,
        )}
      {createElement('video', {
        // Each stream needs its own element, as the old one releases its element slightly after the new one has
        // started.
        key: source,
        ref: video,
        poster,
        playsInline: true,
        style: { width: '100%', height: '100%', objectFit: 'contain' },
        onSeeked: () => {
          // The stream also seeks by itself, over a gap at its start.
          if (isSeeking.current && video.current) latest.current.onSeek?.(video.current.currentTime);
          isSeeking.current = false;
        },
        onWaiting: () => latest.current.onBuffer?.(true),
        onPlaying: () => latest.current.onBuffer?.(false),
        // A video that was paused while it buffered doesn't fire "playing".
        onCanPlay: () => latest.current.onBuffer?.(false),
        onEnded: () => latest.current.onEnd?.(),
      })}
    </View>
  );
}

function progressOf(video: HTMLVideoElement): VideoProgress {
  const { buffered, currentTime } = video;
  return {
    currentTime,
    playableDuration: buffered.length ? buffered.end(buffered.length - 1) : currentTime,
  };
}

/** Browsers refuse to play sound before the first tap on the page, but allow muted videos. */
async function playAloudOrMuted(video: HTMLVideoElement | null) {
  try {
    await video?.play();
  } catch (error) {
    if (!video || (error as Error).name !== 'NotAllowedError') return;
    video.muted = true;
    await video.play().catch(logIfBug);
  }
}

const styles = StyleSheet.create({ surface: { backgroundColor: color.ink, overflow: 'hidden' } });
