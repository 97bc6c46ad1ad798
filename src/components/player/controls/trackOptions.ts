import type { SubtitleFile, TrackChoice, MediaTrack } from '@/platform/video/VideoSurface';
import { getLanguageName } from '@/utils/languages';

export type TrackOption = { label: string; choice: TrackChoice; isSelected: boolean };

type NamedTrack = { title?: string; language?: string };

const NO_SUBTITLES: TrackChoice = { type: 'disabled', value: null };

/** Streams have many names for English, such as "ENGLISH (CC)". Some tracks only have a language code. */
function getLabel({ title, language }: NamedTrack): string {
  if (title?.toLowerCase().includes('english')) return 'English';
  return title || getLanguageName(language) || language || 'Unknown';
}

/** Returns "Off", then the subtitle files or, if there are none, the stream's own tracks. */
export function getSubtitleOptions(
  files: SubtitleFile[] = [],
  tracks: MediaTrack[] = [],
  selected?: TrackChoice,
): TrackOption[] {
  // The player adds the files to the stream's tracks, and selects a file by its index in the combined list.
  const getTrackIndex = ({ title }: SubtitleFile) =>
    tracks.find((track) => track.title === title)?.index ?? 0;
  const options = files.length
    ? files.map((file) => ({ label: getLabel(file), index: getTrackIndex(file) }))
    : tracks.map((track, index) => ({ label: getLabel(track), index }));
  return [
    { label: 'Off', choice: NO_SUBTITLES, isSelected: selected?.value == null },
    ...options.map(({ label, index }) => ({
      label,
      choice: { type: 'index', value: index } as const,
      isSelected: selected?.value === index,
    })),
  ];
}

/**
 * Returns an option for each audio track. Tracks are selected by language, so that the user's choice also applies to
 * the next episode. The exception is a video with a single track, which the player selects by index.
 */
export function getAudioOptions(tracks: MediaTrack[] = [], selected?: TrackChoice): TrackOption[] {
  return tracks.map((track) => {
    const { index, language } = track;
    return {
      label: getLabel(track),
      choice:
        selected?.type === 'index' ? { type: 'index', value: index } : { type: 'language', value: language },
      isSelected: selected?.value === (selected?.type === 'language' ? language : index),
    };
  });
}
