import type { SubtitleFile, TrackChoice, VideoTrack } from '@/platform/video/VideoSurface';
import { getLanguageName } from '@/utils/languages';

export type TrackRow = { label: string; choice: TrackChoice; isChosen: boolean };

type NamedTrack = { title?: string; language?: string };

const NO_SUBTITLES: TrackChoice = { type: 'disabled', value: null };

/** Streams call the same language "English", "ENGLISH (CC)" and so on, or give its code alone. */
function labelOf({ title, language }: NamedTrack): string {
  if (title?.toLowerCase().includes('english')) return 'English';
  return title || getLanguageName(language) || language || 'Unknown';
}

/** "Off", and then the files that came beside the stream or, without any, the stream's own tracks. */
export function subtitleRows(
  files: SubtitleFile[] = [],
  tracks: VideoTrack[] = [],
  chosen?: TrackChoice,
): TrackRow[] {
  // The player lists the files among its tracks, and knows them by their place there.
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

/** The choice stays of the kind that it was: a place in the list, or a language that the next episode has as well. */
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
