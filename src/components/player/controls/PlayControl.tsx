import { StyleSheet, View } from 'react-native';
import { Loader } from '@/components/ui/loading/Loader';
import { AppText } from '@/components/ui/text/AppText';
import { color, faded } from '@/theme/colors';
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

/** Plays, pauses and replays. A spinner takes its place while the video loads. */
export function PlayControl({ status, isFullScreen, send }: PlayControlProps) {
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

const styles = StyleSheet.create({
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
    backgroundColor: faded(color.ink, 0.55),
  },
  replay: { color: color.white, fontSize: moderateScale(14) },
});
