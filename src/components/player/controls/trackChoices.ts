import type { SubtitleFile, TrackChoice, VideoTrack } from '@/platform/video/VideoSurface';
import { getLanguageName } from '@/utils/languages';

export type TrackRow = { label: string; choice: TrackChoice; isChosen: boolean };

type NamedTrack = { title?: string; language?: string };

const NO_SUBTITLES: TrackChoice = { type: 'disabled', value: null };

/** Streams label the same language "English", "ENGLISH (CC)" and so on, or only give its code. */
function labelOf({ title, language }: NamedTrack): string {
  if (title?.toLowerCase().includes('english')) return 'English';
  return title || getLanguageName(language) || language || 'Unknown';
}

/** Returns "Off", then the subtitle files or, if there are none, the stream's own tracks. */
export function subtitleRows(
  files: SubtitleFile[] = [],
  tracks: VideoTrack[] = [],
  chosen?: TrackChoice,
): TrackRow[] {
  // The player adds the files to its tracks, and selects them by their index there.
  const placeOf = ({ title }: SubtitleFile) => tracks.find((track) => track.title === title)?.index ?? 0;
  const rows = files.length
    ? files.map((file) => ({ label: labelOf(file), place: placeOf(file) }))
    : tracks.map((track, place) => ({ label: labelOf(track), place }));
  return [
    { label: 'Off', choice: NO_SUBTITLES, isChosen: chosen?.value == null },
    ...rows.map(({ label, place }) => ({
      label,
      choice: { type: 'index', value: place } as const,
      isChosen: chosen?.value === place,
    })),
  ];
}

/** Keeps the type of the current choice: an index, or otherwise a language, which the next episode has as well. */
export function audioRows(tracks: VideoTrack[] = [], chosen?: TrackChoice): TrackRow[] {
  return tracks.map((track) => {
    const { index, language } = track;
    return {
      label: labelOf(track),
      choice:
        chosen?.type === 'index' ? { type: 'index', value: index } : { type: 'language', value: language },
      isChosen: chosen?.value === (chosen?.type === 'language' ? language : index),
    };
  });
}
