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

/** Skips ten seconds back or forward. The arrow swings that way. */
export function SkipButton({ direction, send }: SkipButtonProps) {
  const [turn] = useState(() => new Animated.Value(0));
  const side = direction === 'forward' ? 1 : -1;
  const swing = (toValue: number) =>
    Animated.timing(turn, {
      toValue,
      duration: 200,
      easing: Easing.out(Easing.poly(5)),
      useNativeDriver: true,
    });
  const press = () => {
    send({ type: 'skipPressed', seconds: 10 * side });
    Animated.sequence([swing(side), swing(0)]).start();
  };
  const rotate = turn.interpolate({ inputRange: [-1, 1], outputRange: ['-45deg', '45deg'] });
  return (
    <Touchable
      accessibilityLabel={side > 0 ? 'Forward 10 seconds' : 'Back 10 seconds'}
      hitSlop={10}
      onPress={press}
      style={styles.skip}
    >
      <Animated.View style={{ transform: [{ rotate }] }}>
        <Image
          source={side > 0 ? IMAGES.rightArrow : IMAGES.leftArrow}
          tintColor={color.white}
          style={styles.skipIcon}
        />
      </Animated.View>
      <View style={styles.skipLabel}>
        <AppText text={UI_TEXT.ten} fontStyle="bold" style={styles.ten} />
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  skip: { alignItems: 'center', justifyContent: 'center', padding: moderateScale(4) },
  skipIcon: { width: moderateScale(45), height: moderateScale(45) },
  skipLabel: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  ten: { color: color.white, fontSize: moderateScale(13) },
});
