import { StyleSheet } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import type { WatchAction } from '@/components/title/watch/watchActions';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';

type WatchActionButtonProps = { action: WatchAction; onPress: () => void };

const LABELS: Partial<Record<WatchAction, string>> = { play: UI_TEXT.play, watchFree: 'Watch free' };

/** Says "Play" or "Watch free" if the user can watch the title, and "Subscribe" if they need a plan or an upgrade. */
export function WatchActionButton({ action, onPress }: WatchActionButtonProps) {
  const label = LABELS[action];
  return (
    <Touchable onPress={onPress} style={[styles.button, !!label && styles.playButton]}>
      {label && <Image source={IMAGES.blackPlay} contentFit="contain" style={styles.playIcon} />}
      <AppText text={label ?? UI_TEXT.subscribe} fontStyle="semiBold" style={styles.text} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(6),
    minWidth: moderateScale(100),
    height: moderateScale(35),
    paddingHorizontal: moderateScale(10),
    borderRadius: moderateScale(5),
    backgroundColor: color.accent,
  },
  playButton: { minWidth: moderateScale(77) },
  playIcon: { width: moderateScale(12), height: moderateScale(12) },
  text: { color: color.black, fontSize: moderateScale(15) },
});
