import type { TrackChoice, VideoTrack } from '@/platform/video/VideoSurface';

/**
 * Returns the track in the phone's language, or else the first one. Undefined without tracks, which changes nothing.
 */
export function audioChoice(tracks: VideoTrack[], phoneLanguage: string): TrackChoice | undefined {
  if (tracks.length < 2) return tracks.length ? { type: 'index', value: 0 } : undefined;
  const track = tracks.find(({ language }) => language === phoneLanguage) ?? tracks[0];
  return { type: 'language', value: track.language };
}
