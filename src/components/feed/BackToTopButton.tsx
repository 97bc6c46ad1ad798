import { useEffect, useRef } from 'react';
import { Animated, StyleSheet, TouchableOpacity } from 'react-native';
import { Image } from 'expo-image';
import { platformName } from '@/platform/platformName';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';

/** Slides in when somebody has scrolled far. */
export function BackToTopButton({ onPress }: { onPress: () => void }) {
  const below = useRef(new Animated.Value(120)).current;
  useEffect(() => {
    Animated.spring(below, { toValue: 0, useNativeDriver: true }).start();
  }, [below]);
  return (
    <Animated.View style={[styles.place, { transform: [{ translateY: below }] }]}>
      <TouchableOpacity
        accessibilityRole="button"
        accessibilityLabel="Back to top"
        onPress={onPress}
        style={styles.button}
      >
        <Image source={IMAGES.forwordArrowIconforSettings_active} contentFit="contain" style={styles.arrow} />
      </TouchableOpacity>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  place: {
    position: 'absolute',
    right: moderateScale(14),
    bottom: moderateScale(platformName() === 'ios' ? 60 : 100),
  },
  button: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 40,
    height: 40,
    borderRadius: 20,
    backgroundColor: color.primaryColorLight,
  },
  arrow: { width: 15, height: 15 },
});
