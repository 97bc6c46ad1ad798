import { memo, useState } from 'react';
import { StyleSheet, View, type ImageSourcePropType } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import type { PlayerEvent } from '../playerMachine';
import type { PlaybackStatus } from '../playerTypes';
import { formatTime } from './formatTime';
import { PlayerIconButton } from './PlayerIconButton';
import { SeekBar } from './SeekBar';

/** Keeps the controls clear of the screen's rounded corners. */
export const SIDE_PADDING = moderateScale(24);

type PlayerBottomBarProps = {
  status: PlaybackStatus;
  hasLanguages: boolean;
  hasNextEpisode: boolean;
  send: (event: PlayerEvent) => void;
};

/**
 * While the bar is hidden, it only renders once per ten seconds of video, because `SeekBar` would otherwise animate
 * throughout a film. It can't stop completely, because screen readers in a browser can still reach it.
 */
const canSkipRender = ({ status: previous }: PlayerBottomBarProps, { status: next }: PlayerBottomBarProps) =>
  !previous.controls && !next.controls && Math.abs(next.currentTime - previous.currentTime) < 10;

export const PlayerBottomBar = memo(function PlayerBottomBar({
  status,
  hasLanguages,
  hasNextEpisode,
  send,
}: PlayerBottomBarProps) {
  const { bottom, left, right } = useSafeAreaInsets();
  const edgePadding = {
    paddingBottom: bottom + moderateScale(12),
    paddingLeft: left + SIDE_PADDING,
    paddingRight: right + SIDE_PADDING,
  };
  const { currentTime, duration, playableDuration, scrubbing } = status;
  // Created only once, so that `SeekBar` doesn't render more often than necessary.
  const [seekHandlers] = useState(() => ({
    drag: (fraction: number) => send({ type: 'barDragged', fraction }),
    release: (fraction: number) => send({ type: 'barReleased', fraction }),
    step: (seconds: number) => send({ type: 'skipPressed', seconds }),
  }));
  return (
    <View style={edgePadding}>
      <View style={styles.seekRow}>
        <SeekBar
          position={currentTime}
          bufferedPosition={playableDuration}
          duration={duration}
          isDragging={scrubbing}
          onDrag={seekHandlers.drag}
          onRelease={seekHandlers.release}
          onStep={seekHandlers.step}
        />
        <AppText
          text={`${formatTime(currentTime, duration)} / ${formatTime(duration)}`}
          fontStyle="medium"
          // Screen readers already get the time from the seek bar, which announces it less often.
          textProps={{ 'aria-hidden': true }}
          style={styles.time}
        />
        <PlayerIconButton
          icon={IMAGES.ic_collapse}
          label="Exit full screen"
          size={moderateScale(22)}
          onPress={() => send({ type: 'exitRequested' })}
        />
      </View>
      <View style={styles.options}>
        {hasLanguages && (
          <Option icon={IMAGES.languages} text="Language" onPress={() => send({ type: 'languagePressed' })} />
        )}
        <View style={styles.spacer} />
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
}, canSkipRender);

type OptionProps = { icon: ImageSourcePropType; text: string; isIconLast?: boolean; onPress: () => void };

const Option = ({ icon, text, isIconLast, onPress }: OptionProps) => (
  <Touchable hitSlop={10} onPress={onPress} style={[styles.option, isIconLast && styles.iconLast]}>
    <Image source={icon} tintColor={color.white} contentFit="contain" style={styles.optionIcon} />
    <AppText text={text} fontStyle="medium" style={styles.optionText} />
  </Touchable>
);

const styles = StyleSheet.create({
  seekRow: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(12) },
  time: { color: color.white, fontSize: moderateScale(13), fontVariant: ['tabular-nums'] },
  options: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: moderateScale(28),
  },
  spacer: { flex: 1 },
  option: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(6), paddingVertical: 4 },
  iconLast: { flexDirection: 'row-reverse' },
  optionIcon: { width: moderateScale(15), height: moderateScale(15) },
  optionText: { color: color.white, fontSize: moderateScale(13) },
});
