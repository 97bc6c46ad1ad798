import type { TrackChoice, VideoTrack } from '@/platform/video/VideoSurface';

/** The phone's language where the stream has it; undefined leaves the choice as it was. */
export function audioChoice(tracks: VideoTrack[], phoneLanguage: string): TrackChoice | undefined {
  if (tracks.length < 2) return tracks.length ? { type: 'index', value: 0 } : undefined;
  const track = tracks.find(({ language }) => language === phoneLanguage) ?? tracks[0];
  return { type: 'language', value: track.language };
}
