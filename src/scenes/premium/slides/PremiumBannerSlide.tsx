import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { getSlideImage, getSlideTitle } from '@/components/slide/slides';
import { Touchable } from '@/components/ui/button/Touchable';
import type { RankingEntry } from '@/constants/records';
import { PlaceholderImage } from '@/components/ui/image/PlaceholderImage';
import { useSlidePress } from './useSlidePress';

/** An image that leads to a title, a match, an article or a plan. */
export const PremiumBannerSlide = memo(function PremiumBannerSlide({ item: entry }: { item: RankingEntry }) {
  const handlePress = useSlidePress(entry);
  const record = getSlideTitle(entry) ?? entry.banner ?? entry.subscription_plan;
  return (
    <Touchable accessibilityLabel={record?.name} onPress={handlePress}>
      <PlaceholderImage
        source={{ uri: getSlideImage(entry) }}
        placeholderFit="contain"
        contentFit="cover"
        style={styles.image}
      />
    </Touchable>
  );
});

const styles = StyleSheet.create({
  image: { width: '100%', aspectRatio: 16 / 9 },
});
