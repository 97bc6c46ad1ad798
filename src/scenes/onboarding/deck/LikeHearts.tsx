import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { Text } from '@/components/ui/text/Text';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale } from '@/theme/scale';

type LikeHeartsProps = { count: number; target: number };

/** Fills a heart for each like. The hearts disappear once the user has liked `target` titles. */
export const LikeHearts = ({ count, target }: LikeHeartsProps) => (
  <>
    <Text
      text={count < target ? 'Swipe Your Type' : 'Carry on loving'}
      fontStyle="bold"
      style={styles.heading}
      heading="page"
    />
    <View style={styles.hearts} accessibilityLabel={`${count} liked`}>
      {count < target &&
        Array.from({ length: target }, (_heart, index) => <Heart key={index} isFilled={index < count} />)}
    </View>
  </>
);

function Heart({ isFilled }: { isFilled: boolean }) {
  const [scale] = useState(() => new Animated.Value(1));
  useEffect(() => {
    if (!isFilled) return;
    scale.setValue(1.7);
    Animated.spring(scale, {
      toValue: 1,
      stiffness: 220,
      damping: 9,
      mass: 0.7,
      useNativeDriver: true,
    }).start();
  }, [isFilled, scale]);
  return (
    <Animated.View style={{ transform: [{ scale }] }}>
      <Image
        source={isFilled ? IMAGES.filledHeartGreen : IMAGES.emptyHeart}
        contentFit="contain"
        style={styles.heart}
      />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  heading: { color: color.white, fontSize: moderateScale(20), lineHeight: moderateScale(26) },
  hearts: {
    flexDirection: 'row',
    gap: moderateScale(8),
    height: moderateScale(18),
    marginTop: moderateScale(3),
  },
  heart: { width: moderateScale(18), height: moderateScale(18) },
});
