import { useEffect, useState, type RefObject } from 'react';
import { StyleSheet, View } from 'react-native';
import type { YouTubePlayerHandle } from '@/platform/video/YouTubePlayer';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { AppButton } from '@/components/ui/button/AppButton';
import { AppText } from '@/components/ui/text/AppText';
import { CircularProgressRing } from '@/components/ui/CircularProgressRing';

/** Six seconds, because the countdown runs from 05 to 00. */
const COUNTDOWN_SECONDS = 6;

export function TrailerCountdown({ player }: { player: RefObject<YouTubePlayerHandle | null> }) {
  const secondsLeft = useSecondsLeft(player);
  if (secondsLeft === undefined || secondsLeft < 1 || secondsLeft > COUNTDOWN_SECONDS) return null;
  return (
    <View style={styles.overlay}>
      <View style={styles.ring}>
        <CircularProgressRing
          size={moderateScale(58)}
          width={moderateScale(4)}
          color={color.activeDot}
          backgroundColor={withOpacity(color.black, 0.5)}
          animateFromValue={51}
          progress={100}
          duration={5000}
        />
        <AppText text={`0${secondsLeft - 1}`} fontStyle="semiBold" style={styles.seconds} />
      </View>
      <AppButton
        text={UI_TEXT.replay}
        icon
        rightIconSource={IMAGES.replay}
        onClick={() => player.current?.seek(0)}
        buttonStyle={styles.replayButton}
        textStyle={styles.replayText}
      />
    </View>
  );
}

/** Returns the whole seconds left. Undefined in the first second, and for videos that are too short for a countdown. */
function useSecondsLeft(player: RefObject<YouTubePlayerHandle | null>): number | undefined {
  const [secondsLeft, setSecondsLeft] = useState<number>();
  useEffect(() => {
    let isMounted = true;
    const updateSecondsLeft = async () => {
      const duration = Math.floor((await player.current?.duration()) ?? 0);
      const position = Math.floor((await player.current?.currentTime()) ?? 0);
      if (isMounted) setSecondsLeft(duration > COUNTDOWN_SECONDS ? duration - position : undefined);
    };
    const timer = setInterval(updateSecondsLeft, 1000);
    return () => {
      isMounted = false;
      clearInterval(timer);
    };
  }, [player]);
  return secondsLeft;
}

const styles = StyleSheet.create({
  overlay: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: withOpacity(color.black, 0.55),
    pointerEvents: 'box-none',
  },
  ring: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: moderateScale(29),
    backgroundColor: color.background,
  },
  seconds: { position: 'absolute', color: color.white, fontSize: moderateScale(18) },
  replayButton: {
    position: 'absolute',
    right: moderateScale(14),
    bottom: moderateScale(14),
    height: moderateScale(34),
    borderWidth: 1,
    borderColor: color.white,
    backgroundColor: withOpacity(color.background, 0.7),
  },
  replayText: { fontSize: moderateScale(13) },
});
