import { TrackPickerSheet } from '@/components/player/controls/TrackPickerSheet';
import type { VideoMeta } from '@/components/player/playerTypes';
import { usePageState, useTitlePage } from '../TitlePageContext';

/** Lets the user choose subtitles and an audio language in full screen. The player is paused while the user chooses. */
export function TrackPicker() {
  const page = useTitlePage();
  const videoMeta = usePageState((state) => state.videoMeta);
  const { subtitles, implicitSubtitles, audioTracks, selectedSubtitle, selectedAudio } = videoMeta;
  const resume = () => page.player.current?.onPlayPause(false);
  const selectTracks = (tracks: Partial<VideoMeta>) => {
    page.dispatch({ type: 'tracksChosen', tracks });
    resume();
  };
  return (
    <TrackPickerSheet
      ref={page.trackPicker}
      {...{ subtitles, implicitSubtitles, audioTracks, selectedSubtitle, selectedAudio }}
      onSelectSubtitle={(track) => selectTracks({ selectedSubtitle: track })}
      onSelectAudio={(track) => selectTracks({ selectedAudio: track })}
      onCancel={resume}
    />
  );
}
