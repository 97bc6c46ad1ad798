import { createElement, useEffect, useImperativeHandle, useRef, type Ref } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { color } from '@/theme/colors';
import { logIfBug } from '@/utils/caughtErrors';
import { openStream, type VideoStream } from '../browser/videoStream';
import type { SubtitleFile, TrackChoice, LoadedVideo, VideoProtection } from './videoTypes';

export type * from './videoTypes';

/** In seconds. `playableDuration` is the position up to which the video has loaded. */
type VideoProgress = { currentTime: number; playableDuration: number };

export type VideoSurfaceHandle = {
  /** Seeks to a position in seconds. The tolerance is in milliseconds. With 0, seeks to exactly this position. */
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
  /** Space for controls below the subtitles, in points. */
  subtitlePadding?: number;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<VideoSurfaceHandle>;
  onLoadStart?: () => void;
  onLoad?: (video: LoadedVideo) => void;
  onProgress?: (progress: VideoProgress) => void;
  onSeek?: (position: number) => void;
  onBuffer?: (isBuffering: boolean) => void;
  onEnd?: () => void;
  /** Called with the platform's own message, if there is one. */
  onError?: (message?: string) => void;
};

export function VideoSurface(props: VideoSurfaceProps) {
  const { uri, protection, subtitles, paused, poster, selectedSubtitle, selectedAudio, style, ref } = props;
  const videoRef = useRef<HTMLVideoElement>(null);
  const streamRef = useRef<VideoStream>(undefined);
  const isSeeking = useRef(false);
  const latestProps = useRef(props);
  useEffect(() => {
    latestProps.current = props;
  });

  useImperativeHandle(ref, () => ({
    seek: (position) => {
      if (!videoRef.current) return;
      isSeeking.current = true;
      videoRef.current.currentTime = position;
    },
  }));

  // Callers create new objects on each render. Only restart the stream if their contents change.
  const sourceJson = JSON.stringify({ uri, protection, subtitles });
  useEffect(() => {
    if (!videoRef.current) return;
    latestProps.current.onLoadStart?.();
    const newStream = openStream(videoRef.current, JSON.parse(sourceJson), {
      onLoad: (video) => {
        newStream.selectTracks(latestProps.current);
        // Loading a stream pauses the element.
        if (!latestProps.current.paused) void playWithMutedFallback(videoRef.current);
        latestProps.current.onLoad?.(video);
      },
      onError: (message) => latestProps.current.onError?.(message),
    });
    streamRef.current = newStream;
    return () => {
      streamRef.current = undefined;
      newStream.close();
    };
  }, [sourceJson]);

  useEffect(() => {
    streamRef.current?.selectTracks({ selectedAudio, selectedSubtitle });
  }, [selectedAudio, selectedSubtitle]);

  useEffect(() => {
    if (paused) videoRef.current?.pause();
    else void playWithMutedFallback(videoRef.current);
  }, [paused]);

  useEffect(() => {
    const timer = setInterval(() => {
      const element = videoRef.current;
      if (element && !element.paused && !element.ended)
        latestProps.current.onProgress?.(getProgress(element));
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
        // Each stream needs its own element, because the previous stream only releases its element after the next one
        // has started.
        key: sourceJson,
        ref: videoRef,
        poster,
        playsInline: true,
        style: { width: '100%', height: '100%', objectFit: 'contain' },
        onSeeked: () => {
          // The player also seeks automatically, to skip a gap at the start of the stream.
          if (isSeeking.current && videoRef.current)
            latestProps.current.onSeek?.(videoRef.current.currentTime);
          isSeeking.current = false;
        },
        onWaiting: () => latestProps.current.onBuffer?.(true),
        onPlaying: () => latestProps.current.onBuffer?.(false),
        // A video that was paused while it buffered doesn't fire "playing".
        onCanPlay: () => latestProps.current.onBuffer?.(false),
        onEnded: () => latestProps.current.onEnd?.(),
      })}
    </View>
  );
}

function getProgress(video: HTMLVideoElement): VideoProgress {
  const { buffered, currentTime } = video;
  return {
    currentTime,
    playableDuration: buffered.length ? buffered.end(buffered.length - 1) : currentTime,
  };
}

/** Plays the video, muted if necessary, because browsers block sound until the user first taps the page. */
async function playWithMutedFallback(video: HTMLVideoElement | null) {
  try {
    await video?.play();
  } catch (error) {
    if (!video || (error as Error).name !== 'NotAllowedError') return;
    video.muted = true;
    await video.play().catch(logIfBug);
  }
}

const styles = StyleSheet.create({ surface: { backgroundColor: color.black, overflow: 'hidden' } });
