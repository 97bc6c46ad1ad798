import { memo } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { AppText } from '@/components/ui/text/AppText';

type TrailerButtonProps = { style?: StyleProp<ViewStyle>; onPress?: () => void };

export const TrailerButton = memo(function TrailerButton({ style, onPress }: TrailerButtonProps) {
  return (
    <Touchable hitSlop={5} onPress={onPress} style={[styles.button, style]}>
      <Image source={IMAGES.PlayIconw} contentFit="contain" style={styles.icon} />
      <AppText text={UI_TEXT.trailer} fontStyle="medium" style={styles.label} />
    </Touchable>
  );
});

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    height: moderateScale(30),
    paddingHorizontal: moderateScale(10),
    borderWidth: 1,
    borderColor: color.faintBorder,
    borderRadius: moderateScale(6),
  },
  icon: { width: moderateScale(14), height: moderateScale(14) },
  label: { marginLeft: moderateScale(3), color: color.white, fontSize: moderateScale(11) },
});
