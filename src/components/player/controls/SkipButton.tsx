import { useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import type { PlayerEvent } from '../playerMachine';

type SkipButtonProps = { direction: 'back' | 'forward'; send: (event: PlayerEvent) => void };

export function SkipButton({ direction, send }: SkipButtonProps) {
  const [rotation] = useState(() => new Animated.Value(0));
  const sign = direction === 'forward' ? 1 : -1;
  const rotateTo = (toValue: number) =>
    Animated.timing(rotation, {
      toValue,
      duration: 200,
      easing: Easing.out(Easing.poly(5)),
      useNativeDriver: true,
    });
  const skip = () => {
    send({ type: 'skipPressed', seconds: 10 * sign });
    Animated.sequence([rotateTo(sign), rotateTo(0)]).start();
  };
  const rotate = rotation.interpolate({ inputRange: [-1, 1], outputRange: ['-45deg', '45deg'] });
  return (
    <Touchable
      accessibilityLabel={sign > 0 ? 'Forward 10 seconds' : 'Back 10 seconds'}
      hitSlop={10}
      onPress={skip}
      style={styles.button}
    >
      <Animated.View style={{ transform: [{ rotate }] }}>
        <Image
          source={sign > 0 ? IMAGES.rightArrow : IMAGES.leftArrow}
          tintColor={color.white}
          style={styles.icon}
        />
      </Animated.View>
      <View style={styles.label}>
        <AppText text={UI_TEXT.ten} fontStyle="bold" style={styles.seconds} />
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  button: { alignItems: 'center', justifyContent: 'center', padding: moderateScale(4) },
  icon: { width: moderateScale(45), height: moderateScale(45) },
  label: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  seconds: { color: color.white, fontSize: moderateScale(13) },
});
