import { StyleSheet } from 'react-native';
import { Loader } from '@/components/ui/loading/Loader';
import { AppText } from '@/components/ui/text/AppText';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import type { PlayerEvent } from '../playerMachine';
import type { PlaybackStatus } from '../playerTypes';
import { PlayerIconButton } from './PlayerIconButton';

const PLAY_CONTROLS = {
  playing: { icon: IMAGES.ic_pause_video, label: 'Pause' },
  paused: { icon: IMAGES.ic_play_video, label: UI_TEXT.play },
  ended: { icon: IMAGES.ic_replay_player, label: UI_TEXT.replay },
};

type PlayControlProps = {
  status: PlaybackStatus;
  isFullScreen: boolean;
  send: (event: PlayerEvent) => void;
};

/** Plays, pauses or replays the video. Shows a spinner while it loads. */
export function PlayControl({ status, isFullScreen, send }: PlayControlProps) {
  const { paused, ended, loading } = status;
  const { icon, label } = PLAY_CONTROLS[ended ? 'ended' : paused ? 'paused' : 'playing'];
  const isFilled = !isFullScreen && !loading;
  return (
    <PlayerIconButton
      icon={loading ? undefined : icon}
      label={loading ? 'Loading' : label}
      size={moderateScale(isFullScreen ? 44 : ended ? 18 : 25)}
      hitSlop={15}
      // Don't disable the button while the video loads, because it would lose focus.
      onPress={() => !loading && send({ type: 'playPressed' })}
      style={isFilled ? styles.filledButton : styles.bareButton}
    >
      {loading && <Loader size={isFullScreen ? 48 : 36} color={color.white} />}
      {ended && isFilled && <AppText text={UI_TEXT.replay} fontStyle="medium" style={styles.replayText} />}
    </PlayerIconButton>
  );
}

const styles = StyleSheet.create({
  bareButton: {
    alignItems: 'center',
    justifyContent: 'center',
    width: moderateScale(64),
    height: moderateScale(64),
  },
  filledButton: {
    flexDirection: 'row',
    gap: moderateScale(6),
    minWidth: moderateScale(52),
    height: moderateScale(52),
    paddingHorizontal: moderateScale(12),
    borderRadius: moderateScale(12),
    backgroundColor: withOpacity(color.black, 0.55),
  },
  replayText: { color: color.white, fontSize: moderateScale(14) },
});
