import { TrackPickerSheet } from '@/components/player/controls/TrackPickerSheet';
import type { VideoMeta } from '@/components/player/playerTypes';
import { usePageState, useTitlePage } from '../TitlePageContext';

/** Subtitles and language of what plays in full screen. The player waits while somebody chooses. */
export function TrackPicker() {
  const page = useTitlePage();
  const videoMeta = usePageState((state) => state.videoMeta);
  const { subtitles, implicitSubtitles, audioTracks, selectedSubtitle, selectedAudio } = videoMeta;
  const goOn = () => page.player.current?.onPlayPause(false);
  const choose = (tracks: Partial<VideoMeta>) => {
    page.tell({ type: 'tracksChosen', tracks });
    goOn();
  };
  return (
    <TrackPickerSheet
      ref={page.trackPicker}
      {...{ subtitles, implicitSubtitles, audioTracks, selectedSubtitle, selectedAudio }}
      onSelectSubtitle={(choice) => choose({ selectedSubtitle: choice })}
      onSelectAudio={(choice) => choose({ selectedAudio: choice })}
      onCancel={goOn}
    />
  );
}
