import { useCallback, useEffect, useImperativeHandle, useState, type Ref } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';

type ToggleSwitchProps = {
  ref?: Ref<{ toggle(active?: boolean): void }>;
  /** The knob's width. */
  size?: number;
  label: string;
  isActive?: boolean;
  onPress: () => void;
  springConfig?: { damping: number; mass: number; stiffness: number };
};

const SPRING = { damping: 20, mass: 0.8, stiffness: 210 };

/** A switch whose knob slides. It turns when its owner hands over the new value. */
export function ToggleSwitch({
  ref,
  size = 15,
  label,
  isActive = false,
  onPress,
  springConfig = SPRING,
}: ToggleSwitchProps) {
  const [place] = useState(() => new Animated.Value(0));
  const toggle = useCallback(
    (active = true) => {
      // The native driver cannot change colours.
      Animated.spring(place, { toValue: active ? 1 : 0, useNativeDriver: false, ...springConfig }).start();
    },
    [place, springConfig],
  );
  useImperativeHandle(ref, () => ({ toggle }), [toggle]);
  useEffect(() => toggle(isActive), [toggle, isActive]);

  const knob = moderateScale(size);
  const backgroundColor = place.interpolate({ inputRange: [0, 1], outputRange: [color.ink, color.accent] });
  const translateX = place.interpolate({ inputRange: [0, 1], outputRange: [-knob / 2, knob / 2] });
  return (
    <Touchable
      accessibilityRole="switch"
      accessibilityLabel={label}
      aria-checked={isActive}
      hitSlop={12}
      onPress={onPress}
    >
      <Animated.View
        style={[
          styles.track,
          { width: 2.5 * knob, height: 1.4 * knob, borderRadius: 0.7 * knob, backgroundColor },
        ]}
      >
        <Animated.View
          style={[
            styles.knob,
            { width: knob, height: knob, borderRadius: knob / 2, transform: [{ translateX }] },
          ]}
        />
      </Animated.View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  track: { alignItems: 'center', justifyContent: 'center' },
  knob: { backgroundColor: color.white },
});
