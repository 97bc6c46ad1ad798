import { useImperativeHandle, useMemo, useRef } from 'react';
import Video, {
  SelectedTrackType,
  type DRMType,
  type ReactVideoSource,
  type SelectedTrack,
  type VideoRef,
} from 'react-native-video';
import { licenceHeaders } from './licenceHeaders';
import type { TrackChoice, VideoSurfaceProps } from './VideoSurface';

export function VideoSurface(props: VideoSurfaceProps) {
  const { uri, poster, protection, subtitles, selectedSubtitle, selectedAudio, ref, ...rest } = props;
  const video = useRef<VideoRef>(null);
  useImperativeHandle(ref, () => ({
    seek: (position, tolerance) => video.current?.seek(position, tolerance),
  }));

  // A new source object restarts the stream, and callers create new records on each render.
  const stream = JSON.stringify({ uri, protection, subtitles });
  const source = useMemo(() => sourceOf(JSON.parse(stream)), [stream]);

  return (
    <Video
      ref={video}
      source={source}
      style={rest.style}
      paused={rest.paused}
      resizeMode="contain"
      poster={poster ? { source: { uri: poster }, resizeMode: 'stretch' } : undefined}
      selectedTextTrack={asSelected(selectedSubtitle)}
      selectedAudioTrack={asSelected(selectedAudio)}
      subtitleStyle={{ paddingBottom: rest.subtitlePadding }}
      playInBackground={false}
      playWhenInactive={false}
      onLoadStart={rest.onLoadStart}
      onLoad={rest.onLoad}
      onProgress={rest.onProgress}
      onSeek={({ currentTime }) => rest.onSeek?.(currentTime)}
      onBuffer={({ isBuffering }) => rest.onBuffer?.(isBuffering)}
      onEnd={rest.onEnd}
      onError={({ error }) => rest.onError?.(error.localizedDescription ?? error.errorString)}
    />
  );
}

type Stream = Pick<VideoSurfaceProps, 'uri' | 'protection' | 'subtitles'>;

const sourceOf = ({ uri, protection, subtitles }: Stream): ReactVideoSource => ({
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
        headers: licenceHeaders(protection),
      }
    : undefined,
});

const asSelected = (choice: TrackChoice | undefined): SelectedTrack | undefined =>
  choice && { type: choice.type as SelectedTrackType, value: choice.value ?? undefined };
