import { memo, useEffect, useState, type ReactNode } from 'react';
import { Animated, Easing, StyleSheet, TouchableOpacity, View, type ImageSourcePropType } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AppText } from '@/components/ui/text/AppText';
import { GradientView } from '@/components/ui/picture/GradientView';
import { Loader } from '@/components/ui/loading/Loader';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale, Scale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { formatTime } from './formatTime';
import { PlayerIconButton } from './PlayerIconButton';
import type { PlayerEvent } from '../playerMachine';
import type { PlaybackStatus } from '../playerTypes';
import { SeekBar } from './SeekBar';

type PlayerControlsProps = {
  status: PlaybackStatus;
  isFullScreen: boolean;
  /** There is something to play. */
  isPlayable: boolean;
  title?: string;
  hasLanguages: boolean;
  hasNextEpisode: boolean;
  /** Below the play control: where the video plays while it is cast. */
  castLabel?: string;
  send: (event: PlayerEvent) => void;
};

const FADE = 200;
const SKIP = 10;

/** What lies over the video: everything in full screen, and the play control alone on a page. */
export const PlayerControls = memo(function PlayerControls(props: PlayerControlsProps) {
  const { status, isFullScreen, isPlayable, title, castLabel, send } = props;
  const [visibility] = useState(() => new Animated.Value(1));
  useEffect(() => {
    Animated.timing(visibility, {
      toValue: status.controls ? 1 : 0,
      duration: FADE,
      useNativeDriver: true,
    }).start();
  }, [status.controls, visibility]);
  // In a browser, parts of a faded overlay would still take taps.
  const away = visibility.interpolate({
    inputRange: [0, 0.01, 1],
    outputRange: [2 * Scale.screenHeight, 0, 0],
  });
  const rising = visibility.interpolate({ inputRange: [0, 1], outputRange: [moderateScale(30), 0] });

  return (
    <Animated.View
      testID="controls"
      style={[
        StyleSheet.absoluteFill,
        styles.overlay,
        !status.controls && styles.hidden,
        { opacity: visibility, transform: [{ translateX: away }] },
      ]}
    >
      {isFullScreen && <GradientView colors={DARK_EDGES} locations={EDGES} style={styles.shade} />}
      <View style={styles.centre}>
        {isPlayable && (
          <View style={isFullScreen && styles.row}>
            {isFullScreen && <SkipButton seconds={-SKIP} send={send} />}
            <PlayControl status={status} isFullScreen={isFullScreen} send={send} />
            {isFullScreen && <SkipButton seconds={SKIP} send={send} />}
          </View>
        )}
        {!!castLabel && <AppText text={castLabel} fontStyle="medium" style={styles.castLabel} />}
      </View>
      {isFullScreen && (
        <>
          <TopBar title={title} send={send} />
          <Animated.View style={[styles.bottom, { transform: [{ translateY: rising }] }]}>
            <BottomBar {...props} />
          </Animated.View>
        </>
      )}
    </Animated.View>
  );
});

const DARK_EDGES = ['rgba(0,0,0,0.7)', 'rgba(0,0,0,0.25)', 'rgba(0,0,0,0.25)', 'rgba(0,0,0,0.85)'] as const;
const EDGES = [0, 0.3, 0.6, 1] as const;

type Sender = Pick<PlayerControlsProps, 'send'>;

const TopBar = ({ title, send }: Sender & { title?: string }) => {
  const { top, left, right } = useSafeAreaInsets();
  const edges = { paddingTop: top + moderateScale(14), paddingLeft: left + EDGE, paddingRight: right + EDGE };
  return (
    <View style={[styles.top, edges]}>
      <PlayerIconButton
        icon={IMAGES.ic_chevron_left}
        label="Back"
        onPress={() => send({ type: 'leavePressed' })}
      />
      <AppText text={title} fontStyle="bold" numberOfLines={1} style={styles.title} />
    </View>
  );
};

const PLAY_CONTROLS = {
  playing: { icon: IMAGES.ic_pause_video, label: 'Pause' },
  paused: { icon: IMAGES.ic_play_video, label: UI_TEXT.play },
  ended: { icon: IMAGES.ic_replay_player, label: UI_TEXT.replay },
};

function PlayControl({
  status,
  isFullScreen,
  send,
}: Pick<PlayerControlsProps, 'status' | 'isFullScreen'> & Sender) {
  const { paused, ended, loading } = status;
  const { icon, label } = PLAY_CONTROLS[ended ? 'ended' : paused ? 'paused' : 'playing'];
  if (loading) {
    return (
      <View style={styles.playPlace}>
        <Loader size={isFullScreen ? 48 : 36} color={color.white} />
      </View>
    );
  }
  const press = () => send({ type: 'playPressed' });
  if (isFullScreen) {
    return (
      <PlayerIconButton
        icon={icon}
        label={label}
        size={moderateScale(44)}
        hitSlop={15}
        onPress={press}
        style={styles.playPlace}
      />
    );
  }
  return (
    <PlayerIconButton
      icon={icon}
      label={label}
      size={moderateScale(ended ? 18 : 25)}
      hitSlop={15}
      onPress={press}
      style={styles.plate}
    >
      {ended && <AppText text={UI_TEXT.replay} fontStyle="medium" style={styles.replay} />}
    </PlayerIconButton>
  );
}

function SkipButton({ seconds, send }: { seconds: number } & Sender) {
  const [turn] = useState(() => new Animated.Value(0));
  const side = Math.sign(seconds);
  const swing = (toValue: number) =>
    Animated.timing(turn, {
      toValue,
      duration: 200,
      easing: Easing.out(Easing.poly(5)),
      useNativeDriver: true,
    });
  const press = () => {
    send({ type: 'skipPressed', seconds });
    Animated.sequence([swing(side), swing(0)]).start();
  };
  const rotate = turn.interpolate({ inputRange: [-1, 1], outputRange: ['-45deg', '45deg'] });
  return (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={side > 0 ? 'Forward 10 seconds' : 'Back 10 seconds'}
      activeOpacity={0.7}
      delayPressIn={0}
      hitSlop={10}
      onPress={press}
      style={styles.skip}
    >
      <Animated.View style={{ transform: [{ rotate }] }}>
        <Image
          source={side > 0 ? IMAGES.rightArrow : IMAGES.leftArrow}
          tintColor={color.white}
          style={styles.skipIcon}
        />
      </Animated.View>
      <View style={styles.skipLabel}>
        <AppText text={UI_TEXT.ten} fontStyle="bold" style={styles.ten} />
      </View>
    </TouchableOpacity>
  );
}

function BottomBar({ status, hasLanguages, hasNextEpisode, send }: PlayerControlsProps) {
  const { bottom, left, right } = useSafeAreaInsets();
  const edges = {
    paddingBottom: bottom + moderateScale(12),
    paddingLeft: left + EDGE,
    paddingRight: right + EDGE,
  };
  const { currentTime, duration, playableDuration, scrubbing } = status;
  const [drag] = useState(() => ({
    move: (fraction: number) => send({ type: 'barDragged', fraction }),
    release: (fraction: number) => send({ type: 'barReleased', fraction }),
  }));
  return (
    <View style={edges}>
      <View style={styles.seekRow}>
        <SeekBar
          position={currentTime}
          buffered={playableDuration}
          duration={duration}
          isDragged={scrubbing}
          onDrag={drag.move}
          onRelease={drag.release}
        />
        <AppText
          text={`${formatTime(currentTime, duration)} / ${formatTime(duration, duration)}`}
          fontStyle="medium"
          style={styles.time}
        />
        <PlayerIconButton
          icon={IMAGES.ic_collapse}
          label="Leave full screen"
          size={moderateScale(22)}
          onPress={() => send({ type: 'leavePressed' })}
        />
      </View>
      <View style={styles.options}>
        {hasLanguages && (
          <Option icon={IMAGES.languages} text="Language" onPress={() => send({ type: 'languagePressed' })} />
        )}
        <View style={styles.gap} />
        {hasNextEpisode && (
          <Option
            icon={IMAGES.ic_next_episode}
            isIconLast
            text={UI_TEXT.nextEpisode}
            onPress={() => send({ type: 'nextEpisodePressed' })}
          />
        )}
      </View>
    </View>
  );
}

type OptionProps = { icon: ImageSourcePropType; text: string; isIconLast?: boolean; onPress: () => void };

const Option = ({ icon, text, isIconLast, onPress }: OptionProps): ReactNode => (
  <TouchableOpacity
    accessibilityRole="button"
    delayPressIn={0}
    hitSlop={8}
    onPress={onPress}
    style={[styles.option, isIconLast && styles.iconLast]}
  >
    <Image source={icon} tintColor={color.white} contentFit="contain" style={styles.optionIcon} />
    <AppText text={text} fontStyle="medium" style={styles.optionText} />
  </TouchableOpacity>
);

/** Keeps clear of the round corners of a screen. */
const EDGE = moderateScale(24);

const styles = StyleSheet.create({
  overlay: { pointerEvents: 'box-none' },
  hidden: { pointerEvents: 'none' },
  shade: { ...StyleSheet.absoluteFill, bottom: -1, pointerEvents: 'none' },
  top: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(6),
    pointerEvents: 'box-none',
  },
  title: { flex: 1, color: color.white, fontSize: moderateScale(17) },
  centre: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'box-none',
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    width: '55%',
    pointerEvents: 'box-none',
  },
  playPlace: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(64),
    height: moderateScale(64),
  },
  plate: {
    flexDirection: 'row',
    gap: moderateScale(6),
    minWidth: moderateScale(52),
    height: moderateScale(52),
    paddingHorizontal: moderateScale(12),
    borderRadius: moderateScale(12),
    backgroundColor: 'rgba(0,0,0,0.55)',
  },
  replay: { color: color.white, fontSize: moderateScale(14) },
  skip: { alignItems: 'center', justifyContent: 'center', padding: moderateScale(4) },
  skipIcon: { width: moderateScale(45), height: moderateScale(45) },
  skipLabel: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  ten: { color: color.white, fontSize: moderateScale(13) },
  castLabel: { marginTop: moderateScale(8), color: color.white, fontSize: moderateScale(14) },
  bottom: { position: 'absolute', left: 0, right: 0, bottom: 0, pointerEvents: 'box-none' },
  seekRow: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(12) },
  time: { color: color.white, fontSize: moderateScale(13), fontVariant: ['tabular-nums'] },
  options: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: moderateScale(28),
  },
  gap: { flex: 1 },
  option: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(6), paddingVertical: 4 },
  iconLast: { flexDirection: 'row-reverse' },
  optionIcon: { width: moderateScale(15), height: moderateScale(15) },
  optionText: { color: color.white, fontSize: moderateScale(13) },
});
