import { useEffect, useState } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

type ToggleSwitchProps = { label: string; isActive: boolean; onPress: () => void };

const SPRING = { damping: 20, mass: 0.8, stiffness: 210 };

/** Like `SwitchButton`, but with an animated knob. */
export function ToggleSwitch({ label, isActive, onPress }: ToggleSwitchProps) {
  const [knobPosition] = useState(() => new Animated.Value(0));
  useEffect(() => {
    // The native driver can't animate colours.
    Animated.spring(knobPosition, { toValue: isActive ? 1 : 0, useNativeDriver: false, ...SPRING }).start();
  }, [knobPosition, isActive]);

  const backgroundColor = knobPosition.interpolate({
    inputRange: [0, 1],
    outputRange: [color.black, color.accent],
  });
  const translateX = knobPosition.interpolate({
    inputRange: [0, 1],
    outputRange: [-KNOB_SIZE / 2, KNOB_SIZE / 2],
  });
  return (
    <Touchable
      accessibilityRole="switch"
      accessibilityLabel={label}
      aria-checked={isActive}
      hitSlop={12}
      onPress={onPress}
    >
      <Animated.View style={[styles.track, { backgroundColor }]}>
        <Animated.View style={[styles.knob, { transform: [{ translateX }] }]} />
      </Animated.View>
    </Touchable>
  );
}

const KNOB_SIZE = moderateScale(15);

const styles = StyleSheet.create({
  track: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 2.5 * KNOB_SIZE,
    height: 1.4 * KNOB_SIZE,
    borderRadius: 0.7 * KNOB_SIZE,
  },
  knob: { width: KNOB_SIZE, height: KNOB_SIZE, borderRadius: KNOB_SIZE / 2, backgroundColor: color.white },
});
