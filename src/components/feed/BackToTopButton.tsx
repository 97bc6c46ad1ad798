import { useEffect, useRef } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { platformName } from '@/platform/platformName';
import { moderateScale } from '@/theme/scale';
import { ScrollToTopButton } from '@/components/ui/button/ScrollToTopButton';

/** Slides in when the user has scrolled far. */
export function BackToTopButton({ onPress }: { onPress: () => void }) {
  const below = useRef(new Animated.Value(120)).current;
  useEffect(() => {
    Animated.spring(below, { toValue: 0, useNativeDriver: true }).start();
  }, [below]);
  return (
    <Animated.View style={[styles.place, { transform: [{ translateY: below }] }]}>
      <ScrollToTopButton onPress={onPress} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  place: {
    position: 'absolute',
    right: moderateScale(14),
    bottom: moderateScale(platformName() === 'ios' ? 60 : 100),
  },
});
