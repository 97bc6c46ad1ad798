import { useImperativeHandle, useState, type Ref } from 'react';
import type { SubtitleFile, TrackChoice, VideoTrack } from '@/platform/VideoSurface';

export type TrackPickerSheetHandle = { show(): void; hide(): void };

export type TrackPickerSheetProps = {
  subtitles?: SubtitleFile[];
  implicitSubtitles?: VideoTrack[];
  audioTracks?: VideoTrack[];
  selectedSubtitle?: TrackChoice;
  selectedAudio?: TrackChoice;
  onSelectSubtitle: (choice: TrackChoice) => void;
  onSelectAudio: (choice: TrackChoice) => void;
  onCancel: () => void;
  ref?: Ref<TrackPickerSheetHandle>;
};

/** Chooses subtitles and spoken language of the stream that plays in full screen. */
export function TrackPickerSheet({ ref }: TrackPickerSheetProps) {
  const [, setOpen] = useState(false);
  useImperativeHandle(ref, () => ({ show: () => setOpen(true), hide: () => setOpen(false) }));
  return null;
}
