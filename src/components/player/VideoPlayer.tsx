import { memo, useCallback, useImperativeHandle, type ReactNode, type Ref } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Touchable } from '@/components/ui/button/Touchable';
import { PosterImage } from '@/components/ui/picture/PosterImage';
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
import { CastPanel } from './controls/CastPanel';
import { PlaybackEndOverlay } from './controls/PlaybackEndOverlay';
import { PlayerControls } from './controls/PlayerControls';
import type { VideoMeta, VideoPlayerHandle, VideoPlayerProps } from './playerTypes';
import { useInlineSize } from './useInlineSize';
import { usePlayer } from './usePlayer';

const BOTTOM_BAR_HEIGHT = moderateScale(76);
const NO_VIDEO: VideoMeta = {};

/** Plays a trailer inline, and the title itself in full screen. */
export const VideoPlayer = memo(function VideoPlayer({
  ref,
  ...props
}: VideoPlayerProps & { ref?: Ref<VideoPlayerHandle> }) {
  const { uri, videoMeta = NO_VIDEO, isLoading = false, isFullScreen = false } = props;
  const { isMovie = false, provider, data, title } = props;
  const { state, needsTime, isWanted, send, video, casting } = usePlayer(props);
  const { status, hasFailed, isAwaited } = state;
  const { joined, playingOn } = casting;
  const window = useWindowDimensions();
  const inlineSize = useInlineSize();
  const { left, right } = useSafeAreaInsets();
  const isPlayable = (!!uri || isLoading) && !hasFailed && !status.error && isAwaited !== 'connection';

  // Inline, the play control is enough: the tap area is a button of its own only while that is hidden.
  const tapLabel = !status.controls
    ? 'Show controls'
    : isFullScreen && isPlayable
      ? 'Hide controls'
      : undefined;

  useImperativeHandle(
    ref,
    () => ({
      onPlayPause: (paused) => send({ type: 'pauseAsked', paused }),
      goOnAt: (position) => send({ type: 'placeFound', position }),
    }),
    [send],
  );

  const closeCastPanel = useCallback(() => {
    send({ type: 'castPanelClosed' });
    if (!cast.state().connected) send({ type: 'playPressed' });
  }, [send]);

  return (
    <View
      onFocus={(event) => isFromKeyboardOrSwitch(event) && send({ type: 'controlsReached' })}
      onBlur={() => send({ type: 'controlsLeft' })}
      style={[
        styles.box,
        isFullScreen ? { width: window.width, height: window.height } : [inlineSize, styles.inline],
        isFullScreen && { paddingLeft: left, paddingRight: right },
      ]}
    >
      {pictureOf()}
      {(joined || playingOn) && isFullScreen && (
        <View style={[StyleSheet.absoluteFill, styles.castLayer]}>
          {joined && (
            <View style={styles.badge}>
              <Image source={IMAGES.tickIcon} style={styles.tick} />
              <AppText text={`Connected to ${joined}`} fontStyle="medium" style={styles.badgeText} />
            </View>
          )}
        </View>
      )}
      <CoverableContent isCovered={state.isEndPanelShown || state.isCastPanelOpen}>
        <Touchable
          isExtraTouchArea={!tapLabel}
          // TalkBack focuses anything that has a label.
          accessibilityLabel={tapLabel}
          onPress={(press) => {
            forgetLastTap();
            send({ type: 'tapped', isWithoutFinger: isFromKeyboardOrSwitch(press) });
          }}
          onAccessibilityTap={() => send({ type: 'tapped', isWithoutFinger: true })}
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
          castLabel={playingOn && `Playing on ${playingOn}`}
          send={send}
        />
      </CoverableContent>
      {isFullScreen && (
        <PlaybackEndOverlay
          isShown={state.isEndPanelShown}
          title={title}
          info={[provider?.primary_language?.name, provider?.provider?.name].filter(Boolean).join(' • ')}
          isMovie={isMovie}
          needsTime={needsTime}
          onClose={() => send({ type: 'endPanelClosed' })}
          onRepeat={() => send({ type: 'replayPressed' })}
          onNextEpisode={() => send({ type: 'nextEpisodePressed' })}
          onPressMovie={(suggested) => send({ type: 'suggestionPressed', title: suggested })}
        />
      )}
      {state.isCastPanelOpen && <CastPanel onClose={closeCastPanel} />}
    </View>
  );

  function pictureOf(): ReactNode {
    const { posterUrl } = videoMeta;
    if (isAwaited === 'connection') return <Message lines={[UI_TEXT.noInternetText]} />;
    if ((hasFailed && isFullScreen) || (uri === undefined && !posterUrl && !isLoading))
      return <Message lines={[UI_TEXT.videoUnavailable, UI_TEXT.pleaseTryAgainLater]} />;
    if (!uri) {
      return (
        !isFullScreen && posterUrl && <PosterImage source={posterUrl} {...inlineSize} borderRadius={0} />
      );
    }
    if (isLoading || isAwaited) return null;
    return (
      <VideoSurface
        // Reload for each mode and each retry, even if the URL stays the same.
        key={`${isFullScreen} ${state.loadCount}`}
        ref={video}
        uri={uri}
        poster={posterUrl}
        paused={!isWanted}
        protection={getVideoProtection(videoMeta)}
        subtitles={videoMeta.subtitles}
        selectedSubtitle={videoMeta.selectedSubtitle}
        selectedAudio={videoMeta.selectedAudio}
        subtitlePadding={isFullScreen && status.controls ? BOTTOM_BAR_HEIGHT : 0}
        onLoadStart={() => send({ type: 'loadStarted' })}
        onLoad={(load) => {
          props.onVideoLoad?.(load);
          send({ type: 'loaded', duration: load.duration });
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
        style={styles.surface}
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

/** Shown in place of the video. */
const Message = ({ lines: [first, second] }: { lines: [string, string?] }) => (
  <View style={styles.unavailable}>
    <AppText text={first} fontStyle="medium" style={styles.message} />
    {second && <AppText text={second} style={styles.message} />}
  </View>
);

const styles = StyleSheet.create({
  box: { backgroundColor: color.ink, overflow: 'hidden' },
  // In landscape, a tablet's page is wider than the video.
  inline: { alignSelf: 'center' },
  surface: { flex: 1 },
  tapArea: { cursor: 'auto' },
  unavailable: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(4),
    padding: moderateScale(16),
  },
  message: { color: color.white, fontSize: moderateScale(14), textAlign: 'center' },
  castLayer: {
    alignItems: 'center',
    justifyContent: 'flex-end',
    backgroundColor: withOpacity(color.ink, 0.5),
  },
  badge: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(8),
    marginBottom: moderateScale(24),
    paddingHorizontal: moderateScale(14),
    paddingVertical: moderateScale(8),
    borderRadius: moderateScale(20),
    backgroundColor: withOpacity(color.background, 0.9),
  },
  tick: { width: moderateScale(16), height: moderateScale(16) },
  badgeText: { color: color.white, fontSize: moderateScale(14) },
});
