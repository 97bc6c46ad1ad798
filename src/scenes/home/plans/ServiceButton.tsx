import { StyleSheet } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';

type ServiceButtonProps = { isInPlan: boolean; onPress: () => void };

/** Plays a title that comes with the person's plan, and offers a plan for every other one. */
export function ServiceButton({ isInPlan, onPress }: ServiceButtonProps) {
  return (
    <Touchable onPress={onPress} style={[styles.button, isInPlan && styles.playButton]}>
      {isInPlan && <Image source={IMAGES.blackPlay} contentFit="contain" style={styles.playIcon} />}
      <AppText text={isInPlan ? UI_TEXT.play : UI_TEXT.subscribe} fontStyle="semiBold" style={styles.text} />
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
  text: { color: color.ink, fontSize: moderateScale(15) },
});
