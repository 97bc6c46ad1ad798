import { useImperativeHandle, useMemo, useRef } from 'react';
import Video, {
  SelectedTrackType,
  type DRMType,
  type ReactVideoSource,
  type SelectedTrack,
  type VideoRef,
} from 'react-native-video';
import { getLicenseHeaders } from './licenseHeaders';
import type { TrackChoice, VideoSurfaceProps } from './VideoSurface';

export function VideoSurface({
  uri,
  poster,
  protection,
  subtitles,
  selectedSubtitle,
  selectedAudio,
  ref,
  ...props
}: VideoSurfaceProps) {
  const video = useRef<VideoRef>(null);
  useImperativeHandle(ref, () => ({
    seek: (position, tolerance) => video.current?.seek(position, tolerance),
  }));

  // A new source object would restart the stream. Callers create new objects on each render, so compare their contents.
  const sourceJson = JSON.stringify({ uri, protection, subtitles });
  const source = useMemo(() => createSource(JSON.parse(sourceJson)), [sourceJson]);

  return (
    <Video
      ref={video}
      source={source}
      style={props.style}
      paused={props.paused}
      resizeMode="contain"
      poster={poster ? { source: { uri: poster }, resizeMode: 'stretch' } : undefined}
      selectedTextTrack={toSelectedTrack(selectedSubtitle)}
      selectedAudioTrack={toSelectedTrack(selectedAudio)}
      subtitleStyle={{ paddingBottom: props.subtitlePadding }}
      playInBackground={false}
      playWhenInactive={false}
      onLoadStart={props.onLoadStart}
      onLoad={props.onLoad}
      onProgress={props.onProgress}
      onSeek={({ currentTime }) => props.onSeek?.(currentTime)}
      onBuffer={({ isBuffering }) => props.onBuffer?.(isBuffering)}
      onEnd={props.onEnd}
      onError={({ error }) => props.onError?.(error.localizedDescription ?? error.errorString)}
    />
  );
}

type SourceProps = Pick<VideoSurfaceProps, 'uri' | 'protection' | 'subtitles'>;

const createSource = ({ uri, protection, subtitles }: SourceProps): ReactVideoSource => ({
  uri,
  bufferConfig: {
    minBufferMs: 5000,
    maxBufferMs: 50000,
    bufferForPlaybackMs: 2500,
    bufferForPlaybackAfterRebufferMs: 5000,
  },
  textTracks: subtitles as ReactVideoSource['textTracks'],
  drm: protection?.licenseUrl
    ? {
        type: protection.kind as DRMType,
        licenseServer: protection.licenseUrl,
        certificateUrl: protection.certificateUrl,
        contentId: protection.kid,
        headers: getLicenseHeaders(protection),
      }
    : undefined,
});

const toSelectedTrack = (choice: TrackChoice | undefined): SelectedTrack | undefined =>
  choice && { type: choice.type as SelectedTrackType, value: choice.value ?? undefined };
