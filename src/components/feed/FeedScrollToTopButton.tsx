import { useEffect, useRef } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { platformName } from '@/platform/platformName';
import { moderateScale } from '@/theme/scale';
import { ScrollToTopButton } from '@/components/ui/button/ScrollToTopButton';

export function FeedScrollToTopButton({ onPress }: { onPress: () => void }) {
  const translateY = useRef(new Animated.Value(120)).current;
  useEffect(() => {
    Animated.spring(translateY, { toValue: 0, useNativeDriver: true }).start();
  }, [translateY]);
  return (
    <Animated.View style={[styles.container, { transform: [{ translateY }] }]}>
      <ScrollToTopButton onPress={onPress} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  container: {
    position: 'absolute',
    right: moderateScale(14),
    bottom: moderateScale(platformName() === 'ios' ? 60 : 100),
  },
});
