import type { TrackChoice, MediaTrack } from '@/platform/video/VideoSurface';

/**
 * Returns the track in the phone's language, or else the first one. Without tracks, returns undefined, which keeps the
 * player's current choice.
 */
export function chooseAudioTrack(tracks: MediaTrack[], phoneLanguage: string): TrackChoice | undefined {
  if (tracks.length < 2) return tracks.length ? { type: 'index', value: 0 } : undefined;
  const track = tracks.find(({ language }) => language === phoneLanguage) ?? tracks[0];
  return { type: 'language', value: track.language };
}
