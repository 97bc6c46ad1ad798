import { useEffect, useMemo } from 'react';
import { TouchableWithoutFeedback, StyleSheet, View } from 'react-native';
import type { VideoPlayerProps } from '@/components/player/playerTypes';
import { useInlineVideoSize } from '@/components/player/useInlineVideoSize';
import { VideoPlayer } from '@/components/player/VideoPlayer';
import { YouTubeVideo } from '@/components/player/YouTubeVideo';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { EVENT_TYPE } from '@/constants/titleEventTypes';
import { getLocale } from '@/platform/locale';
import { moderateScale } from '@/theme/scale';
import { getTitleDetailParams } from '@/utils/title/titleDetailParams';
import { findActivePartnerOption } from '@/utils/title/watchOptions';
import { chooseAudioTrack } from './chooseAudioTrack';
import { getNextEpisodeIndex, isSingleVideo } from './episodes';
import { leaveFullScreen } from './fullScreen';
import { checkForEarlyNextEpisode } from './partnerPlayback';
import { selectNextEpisode, playNextEpisode, renewStream } from './playActions';
import { getStillUrl } from './playerPreview';
import { getPlayableWatchOption } from './playability';
import { getPlayerSource, type PlayerSource } from './playerSource';
import { playerTitle, getEpisodeLabel } from './playerTitles';
import type { TitlePage } from '../titlePage';
import { usePageState, useTitlePage } from '../TitlePageContext';
import { logTitleActionEvent, logVideoClick } from '../titlePageEvents';
import { reportMediaProgress } from './watchProgress';

/** Shows a trailer, free video or still at the top of the page. In full screen, plays the title itself. */
export function DetailPlayerBlock() {
  const state = usePageState((wholeState) => wholeState);
  const playerSource = getPlayerSource(state);
  // Players are slow to start, and the title's full data may require a different one, so wait for the data.
  if (playerSource.kind === 'still' || state.loadStatus === 'loading')
    return <PosterImage source={getStillUrl(state.titleData)} borderRadius={0} style={styles.still} />;
  return playerSource.kind === 'video' ? <AppPlayer /> : <InlineYouTubeVideo source={playerSource} />;
}

function AppPlayer() {
  const page = useTitlePage();
  const state = usePageState((wholeState) => wholeState);
  const { titleData, isFullScreen, videoMeta, episodeIndex } = state;
  const { source, sourceWidget, sectionTitle } = page.params();
  const handlers = useMemo(() => createPlayerHandlers(page), [page]);
  return (
    <VideoPlayer
      ref={page.player}
      uri={isFullScreen ? videoMeta.url : videoMeta.trailerUrl}
      videoMeta={videoMeta}
      provider={getPlayableWatchOption(state)}
      data={titleData}
      isFullScreen={isFullScreen}
      trailerAutoPlay={state.trailerAutoPlay}
      isMovie={isSingleVideo(titleData)}
      progressData={state.resumePoint}
      isLoading={state.isPlayRequested && state.isPlayerDataLoading}
      isLastEpisode={getNextEpisodeIndex(state, episodeIndex) <= episodeIndex}
      title={playerTitle(state)}
      episodeLabel={getEpisodeLabel(state)}
      source={source}
      sourceWidget={sourceWidget}
      sectionTitle={sectionTitle}
      {...handlers}
    />
  );
}

const createPlayerHandlers = (page: TitlePage): VideoPlayerProps => ({
  onProgress(progress) {
    reportMediaProgress(page, progress);
    if (progress.isStopping && progress.status.ended) selectNextEpisode(page);
  },
  onVideoLoad({ audioTracks = [], textTracks = [] }) {
    const { isFullScreen, videoMeta, episodeIndex } = page.getState();
    if (!isFullScreen) return;
    void checkForEarlyNextEpisode(page, episodeIndex);
    // If the same video has loaded before, for example before its stream was renewed, keep the user's choice.
    const hasLoadedBefore = !!videoMeta.audioTracks;
    const selectedAudio =
      (!hasLoadedBefore && chooseAudioTrack(audioTracks, getLocale())) || videoMeta.selectedAudio;
    page.dispatch({
      type: 'tracksChosen',
      tracks: { audioTracks, implicitSubtitles: textTracks, selectedAudio },
    });
  },
  onTrailerPlayingChange: (isPlaying) => page.dispatch({ type: 'trailerStateChanged', isPlaying }),
  renewStream: () => renewStream(page),
  onPressNextEpisode: () => void playNextEpisode(page),
  onFullScreen: () => leaveFullScreen(page),
  onPressLanguage: () => page.trackPicker.current?.show(),
  onPressPlayNextSuggestionMovie(title) {
    leaveFullScreen(page);
    const { source = '' } = page.params();
    // Shows the suggested title on the same page. The new parameters let `openFromLink` know which title is open.
    page.navigation.navigate(page.routeName as 'MovieDetail', getTitleDetailParams(title, source));
  },
});

function InlineYouTubeVideo({ source }: { source: Extract<PlayerSource, { kind: 'youTube' }> }) {
  const page = useTitlePage();
  const shouldPlay = usePageState(({ trailerAutoPlay }) => trailerAutoPlay);
  const isPartnerTitle = usePageState(({ titleData }) => !!findActivePartnerOption(titleData));
  const { videoId, trailer } = source;
  const { height } = useInlineVideoSize();

  useEffect(() => {
    if (isPartnerTitle) return;
    const { titleData } = page.getState();
    const eventName = titleData.content_type === 'movie' ? 'MOVIE_TRAILER_PLAY' : 'SHOW_TRAILER_PLAY';
    logTitleActionEvent(page, titleData, EVENT_TYPE[eventName]);
    if (trailer) logVideoClick(page, titleData, trailer);
    // Reloading the title replaces `trailer`, but doesn't start another video.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, [page, isPartnerTitle, videoId]);

  return (
    <View>
      <YouTubeVideo
        videoId={videoId}
        height={height}
        play={shouldPlay}
        controls={!isPartnerTitle}
        onReady={() => page.dispatch({ type: 'youTubeReady' })}
        onChangeState={(state) =>
          page.dispatch({ type: 'youTubeStateChanged', isPlaying: state === 'playing' })
        }
        onError={() => page.dispatch({ type: 'youTubeFailed' })}
      />
      {/* Catches taps on the video's title, which would open YouTube. */}
      <TouchableWithoutFeedback accessible={false} focusable={false}>
        <View style={styles.videoTitleCover} />
      </TouchableWithoutFeedback>
    </View>
  );
}

const styles = StyleSheet.create({
  still: { width: '100%', aspectRatio: 16 / 9 },
  videoTitleCover: { position: 'absolute', top: 0, left: 0, right: 0, height: moderateScale(50) },
});
