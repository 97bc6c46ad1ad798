import { memo, useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { GradientView } from '@/components/ui/image/GradientView';
import { AppText } from '@/components/ui/text/AppText';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale, Scale } from '@/theme/scale';
import type { PlayerEvent } from '../playerMachine';
import type { PlaybackStatus } from '../playerTypes';
import { PlayControl } from './PlayControl';
import { PlayerBottomBar, SIDE_PADDING } from './PlayerBottomBar';
import { PlayerIconButton } from './PlayerIconButton';
import { SkipButton } from './SkipButton';

type PlayerControlsProps = {
  status: PlaybackStatus;
  isFullScreen: boolean;
  isPlayable: boolean;
  title?: string;
  hasLanguages: boolean;
  hasNextEpisode: boolean;
  /** Shown below the play control while casting, such as "Playing on Living room TV". */
  castLabel?: string;
  send: (event: PlayerEvent) => void;
};

const FADE_DURATION = 200;

/** The controls over the video: all of them in full screen, only the play control inline. */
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
      duration: FADE_DURATION,
      useNativeDriver: true,
    }).start();
  }, [status.controls, visibility]);
  // In a browser, parts of the overlay would still receive taps while it is invisible, so move it off screen.
  const translateX = visibility.interpolate({
    inputRange: [0, 0.01, 1],
    outputRange: [2 * Scale.screenHeight, 0, 0],
  });
  const translateY = visibility.interpolate({ inputRange: [0, 1], outputRange: [moderateScale(30), 0] });

  return (
    <Animated.View
      testID="controls"
      style={[
        StyleSheet.absoluteFill,
        styles.overlay,
        !status.controls && styles.hidden,
        { opacity: visibility, transform: [{ translateX }] },
      ]}
    >
      {isFullScreen && (
        <>
          <GradientView colors={SHADE_COLORS} locations={SHADE_LOCATIONS} style={styles.shade} />
          {/* Rendered first, so that keyboard and screen reader users quickly reach the back button. */}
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
        <Animated.View style={[styles.bottom, { transform: [{ translateY }] }]}>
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

const SHADE_COLORS = [
  withOpacity(color.black, 0.7),
  withOpacity(color.black, 0.25),
  withOpacity(color.black, 0.25),
  withOpacity(color.black, 0.85),
] as const;
const SHADE_LOCATIONS = [0, 0.3, 0.6, 1] as const;

const TopBar = ({ title, isPlayable, send }: Pick<PlayerControlsProps, 'title' | 'isPlayable' | 'send'>) => {
  const { top, left, right } = useSafeAreaInsets();
  const edgePadding = {
    paddingTop: top + moderateScale(14),
    paddingLeft: left + SIDE_PADDING,
    paddingRight: right + SIDE_PADDING,
  };
  return (
    <View style={[styles.top, edgePadding]}>
      <PlayerIconButton
        icon={IMAGES.ic_chevron_left}
        label="Back"
        onPress={() => send({ type: 'exitRequested' })}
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
