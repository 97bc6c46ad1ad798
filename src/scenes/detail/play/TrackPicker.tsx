import { TrackPickerSheet } from '@/components/player/controls/TrackPickerSheet';
import type { VideoMeta } from '@/components/player/playerTypes';
import { usePageState, useTitlePage } from '../TitlePageContext';

/** The subtitles and languages of the full screen video. The player is paused while the user chooses. */
export function TrackPicker() {
  const page = useTitlePage();
  const videoMeta = usePageState((state) => state.videoMeta);
  const { subtitles, implicitSubtitles, audioTracks, selectedSubtitle, selectedAudio } = videoMeta;
  const goOn = () => page.player.current?.onPlayPause(false);
  const choose = (tracks: Partial<VideoMeta>) => {
    page.dispatch({ type: 'tracksChosen', tracks });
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
