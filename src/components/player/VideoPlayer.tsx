import { memo, useCallback, useImperativeHandle, type ReactNode, type Ref } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Touchable } from '@/components/ui/button/Touchable';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { AppText } from '@/components/ui/text/AppText';
import { CoverableContent } from '@/platform/CoverableContent';
import { Image } from '@/platform/Image';
import { cast } from '@/platform/video/cast';
import { VideoSurface, type VideoProtection } from '@/platform/video/VideoSurface';
import { isFromKeyboardOrSwitch } from '@/platform/isFromKeyboardOrSwitch';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { forgetLastTap } from '@/utils/lastPress';
import { getContentType } from '@/utils/title/titleEvents';
import { CastingPanel } from './controls/CastingPanel';
import { PlaybackEndOverlay } from './controls/PlaybackEndOverlay';
import { PlayerControls } from './controls/PlayerControls';
import type { VideoMeta, VideoPlayerHandle, VideoPlayerProps } from './playerTypes';
import { useInlineVideoSize } from './useInlineVideoSize';
import { usePlayer } from './usePlayer';

const BOTTOM_BAR_HEIGHT = moderateScale(76);
const NO_VIDEO_META: VideoMeta = {};

/** Plays a trailer inline, and the title itself in full screen. */
export const VideoPlayer = memo(function VideoPlayer({
  ref,
  ...props
}: VideoPlayerProps & { ref?: Ref<VideoPlayerHandle> }) {
  const { uri, videoMeta = NO_VIDEO_META, isLoading = false, isFullScreen = false } = props;
  const { isMovie = false, provider, data, title } = props;
  const { state, needsMoreTime, shouldPlay, send, surfaceRef, casting } = usePlayer(props);
  const { status, isSourceUnplayable, waitingFor } = state;
  const { newlyConnectedTvName, playingTvName } = casting;
  const windowSize = useWindowDimensions();
  const inlineSize = useInlineVideoSize();
  const { left, right } = useSafeAreaInsets();
  const isPlayable =
    (!!uri || isLoading) && !isSourceUnplayable && !status.error && waitingFor !== 'connection';

  // Tells screen reader users what a tap on the video does. They never need to hide the controls of a trailer, or of a
  // video that can't be played.
  const tapLabel = !status.controls
    ? 'Show controls'
    : isFullScreen && isPlayable
      ? 'Hide controls'
      : undefined;

  useImperativeHandle(
    ref,
    () => ({
      onPlayPause: (paused) => send({ type: 'playPauseRequested', paused }),
      resumeFrom: (position) => send({ type: 'resumePointLoaded', position }),
    }),
    [send],
  );

  const closeCastingPanel = useCallback(() => {
    send({ type: 'castingPanelClosed' });
    // Opening the panel paused the video, so resume it unless a TV has connected.
    if (!cast.state().connectedReceiver) send({ type: 'playPressed' });
  }, [send]);

  return (
    <View
      onFocus={(event) => isFromKeyboardOrSwitch(event) && send({ type: 'controlsUseStarted' })}
      onBlur={() => send({ type: 'controlsUseEnded' })}
      style={[
        styles.container,
        isFullScreen ? { width: windowSize.width, height: windowSize.height } : [inlineSize, styles.inline],
        isFullScreen && { paddingLeft: left, paddingRight: right },
      ]}
    >
      {renderVideo()}
      {(newlyConnectedTvName || playingTvName) && isFullScreen && (
        <View style={[StyleSheet.absoluteFill, styles.castOverlay]}>
          {newlyConnectedTvName && (
            <View style={styles.castBadge}>
              <Image source={IMAGES.tickIcon} style={styles.tickIcon} />
              <AppText
                text={`Connected to ${newlyConnectedTvName}`}
                fontStyle="medium"
                style={styles.castBadgeText}
              />
            </View>
          )}
        </View>
      )}
      <CoverableContent isCovered={state.isEndOverlayOpen || state.isCastingPanelOpen}>
        <Touchable
          isExtraTouchArea={!tapLabel}
          // Without a label, TalkBack skips the tap area.
          accessibilityLabel={tapLabel}
          onPress={(event) => {
            forgetLastTap();
            send({ type: 'videoPressed', isNonTouch: isFromKeyboardOrSwitch(event) });
          }}
          onAccessibilityTap={() => send({ type: 'videoPressed', isNonTouch: true })}
          style={[StyleSheet.absoluteFill, styles.tapArea]}
        />
        <PlayerControls
          status={status}
          isFullScreen={isFullScreen}
          isPlayable={isPlayable}
          title={title}
          hasLanguages={
            !!(
              videoMeta.subtitles?.length ||
              videoMeta.implicitSubtitles?.length ||
              videoMeta.audioTracks?.length
            )
          }
          hasNextEpisode={!isMovie && !props.isLastEpisode && getContentType(data?.content_type) === 'show'}
          castLabel={playingTvName && `Playing on ${playingTvName}`}
          send={send}
        />
      </CoverableContent>
      {isFullScreen && (
        <PlaybackEndOverlay
          isOpen={state.isEndOverlayOpen}
          title={title}
          info={[provider?.primary_language?.name, provider?.provider?.name].filter(Boolean).join(' • ')}
          isMovie={isMovie}
          needsMoreTime={needsMoreTime}
          onClose={() => send({ type: 'endOverlayClosed' })}
          onReplay={() => send({ type: 'replayPressed' })}
          onNextEpisode={() => send({ type: 'nextEpisodePressed' })}
          onPressMovie={(suggestion) => send({ type: 'suggestionPressed', title: suggestion })}
        />
      )}
      {state.isCastingPanelOpen && <CastingPanel onClose={closeCastingPanel} />}
    </View>
  );

  function renderVideo(): ReactNode {
    const { posterUrl } = videoMeta;
    if (waitingFor === 'connection') return <Message lines={[UI_TEXT.noInternetText]} />;
    if ((isSourceUnplayable && isFullScreen) || (uri === undefined && !posterUrl && !isLoading))
      return <Message lines={[UI_TEXT.videoUnavailable, UI_TEXT.pleaseTryAgainLater]} />;
    if (!uri) {
      return (
        !isFullScreen && posterUrl && <PosterImage source={posterUrl} {...inlineSize} borderRadius={0} />
      );
    }
    if (isLoading || waitingFor) return null;
    return (
      <VideoSurface
        // Reloads the video when full screen opens or closes, and for each retry, even if the URL stays the same.
        key={`${isFullScreen} ${state.reloadCount}`}
        ref={surfaceRef}
        uri={uri}
        poster={posterUrl}
        paused={!shouldPlay}
        protection={getVideoProtection(videoMeta)}
        subtitles={videoMeta.subtitles}
        selectedSubtitle={videoMeta.selectedSubtitle}
        selectedAudio={videoMeta.selectedAudio}
        subtitlePadding={isFullScreen && status.controls ? BOTTOM_BAR_HEIGHT : 0}
        onLoadStart={() => send({ type: 'loadStarted' })}
        onLoad={(video) => {
          props.onVideoLoad?.(video);
          send({ type: 'loaded', duration: video.duration });
        }}
        onProgress={({ currentTime, playableDuration }) =>
          send({ type: 'progressed', position: currentTime, playableDuration })
        }
        onSeek={(position) => send({ type: 'seekDone', position })}
        onBuffer={(isBuffering) => send({ type: 'buffering', isBuffering })}
        onEnd={() => {
          send({ type: 'endReached' });
          props.onEnd?.();
        }}
        onError={(message) => send({ type: 'failed', message })}
        style={styles.video}
      />
    );
  }
});

const getVideoProtection = ({
  drm,
  licenseUrl,
  certificateUrl,
  token,
  kid,
}: VideoMeta): VideoProtection | undefined => drm && { kind: drm, licenseUrl, certificateUrl, token, kid };

/** Replaces a video that can't be played. */
const Message = ({ lines: [first, second] }: { lines: [string, string?] }) => (
  <View style={styles.messageBox}>
    <AppText text={first} fontStyle="medium" style={styles.message} />
    {second && <AppText text={second} style={styles.message} />}
  </View>
);

const styles = StyleSheet.create({
  container: { backgroundColor: color.black, overflow: 'hidden' },
  // In landscape, a tablet's page is wider than the video.
  inline: { alignSelf: 'center' },
  video: { flex: 1 },
  tapArea: { cursor: 'auto' },
  messageBox: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(4),
    padding: moderateScale(16),
  },
  message: { color: color.white, fontSize: moderateScale(14), textAlign: 'center' },
  castOverlay: {
    alignItems: 'center',
    justifyContent: 'flex-end',
    backgroundColor: withOpacity(color.black, 0.5),
  },
  castBadge: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(8),
    marginBottom: moderateScale(24),
    paddingHorizontal: moderateScale(14),
    paddingVertical: moderateScale(8),
    borderRadius: moderateScale(20),
    backgroundColor: withOpacity(color.background, 0.9),
  },
  tickIcon: { width: moderateScale(16), height: moderateScale(16) },
  castBadgeText: { color: color.white, fontSize: moderateScale(14) },
});
