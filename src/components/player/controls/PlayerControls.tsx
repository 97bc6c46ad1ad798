import { memo, useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { GradientView } from '@/components/ui/picture/GradientView';
import { AppText } from '@/components/ui/text/AppText';
import { color, faded } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale, Scale } from '@/theme/scale';
import type { PlayerEvent } from '../playerMachine';
import type { PlaybackStatus } from '../playerTypes';
import { PlayControl } from './PlayControl';
import { PlayerBottomBar, SIDE_ROOM } from './PlayerBottomBar';
import { PlayerIconButton } from './PlayerIconButton';
import { SkipButton } from './SkipButton';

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

/** What lies over the video: everything in full screen, and the play control alone on a page. */
export const PlayerControls = memo(function PlayerControls({
  status,
  isFullScreen,
  isPlayable,
  title,
  hasLanguages,
  hasNextEpisode,
  castLabel,
  send,
}: PlayerControlsProps) {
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
      {isFullScreen && (
        <>
          <GradientView colors={DARK_EDGES} locations={EDGES} style={styles.shade} />
          {/* Before the others, so that the way out is near for a keyboard and a screen reader. */}
          <TopBar title={title} isPlayable={isPlayable} send={send} />
        </>
      )}
      <View style={styles.centre}>
        {isPlayable && (
          <View style={isFullScreen && styles.row}>
            {isFullScreen && <SkipButton direction="back" send={send} />}
            <PlayControl status={status} isFullScreen={isFullScreen} send={send} />
            {isFullScreen && <SkipButton direction="forward" send={send} />}
          </View>
        )}
        {!!castLabel && <AppText text={castLabel} fontStyle="medium" style={styles.castLabel} />}
      </View>
      {isFullScreen && (
        <Animated.View style={[styles.bottom, { transform: [{ translateY: rising }] }]}>
          <PlayerBottomBar
            status={status}
            hasLanguages={hasLanguages}
            hasNextEpisode={hasNextEpisode}
            send={send}
          />
        </Animated.View>
      )}
    </Animated.View>
  );
});

const DARK_EDGES = [
  faded(color.ink, 0.7),
  faded(color.ink, 0.25),
  faded(color.ink, 0.25),
  faded(color.ink, 0.85),
] as const;
const EDGES = [0, 0.3, 0.6, 1] as const;

const TopBar = ({ title, isPlayable, send }: Pick<PlayerControlsProps, 'title' | 'isPlayable' | 'send'>) => {
  const { top, left, right } = useSafeAreaInsets();
  const edges = {
    paddingTop: top + moderateScale(14),
    paddingLeft: left + SIDE_ROOM,
    paddingRight: right + SIDE_ROOM,
  };
  return (
    <View style={[styles.top, edges]}>
      <PlayerIconButton
        icon={IMAGES.ic_chevron_left}
        label="Back"
        onPress={() => send({ type: 'leavePressed' })}
      />
      <AppText text={title} fontStyle="bold" numberOfLines={1} style={styles.title} />
      {isPlayable && (
        <PlayerIconButton
          icon={IMAGES.chromeCast}
          label="Cast to a TV"
          size={moderateScale(22)}
          onPress={() => send({ type: 'castPressed' })}
        />
      )}
    </View>
  );
};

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
  castLabel: { marginTop: moderateScale(8), color: color.white, fontSize: moderateScale(14) },
  bottom: { position: 'absolute', left: 0, right: 0, bottom: 0, pointerEvents: 'box-none' },
});
