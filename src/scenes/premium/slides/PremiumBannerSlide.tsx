import { memo } from 'react';
import { StyleSheet, TouchableOpacity } from 'react-native';
import { slidePicture, slideTitle } from '@/components/slide/bannerSlides';
import type { RankingRow } from '@/constants/records';
import { Image } from '@/platform/Image';
import { color } from '@/theme/colors';
import { layout } from '@/theme/layout';
import { useSlidePress } from './useSlidePress';

/** A picture that leads to a title, a match, an article or a plan. */
export const PremiumBannerSlide = memo(function PremiumBannerSlide({ item: row }: { item: RankingRow }) {
  const press = useSlidePress(row);
  const about = slideTitle(row) ?? row.banner ?? row.subscription_plan;
  return (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={about?.name}
      activeOpacity={0.8}
      onPress={press}
    >
      <Image source={slidePicture(row)} contentFit="cover" transition={200} style={styles.picture} />
    </TouchableOpacity>
  );
});

const styles = StyleSheet.create({
  picture: { width: layout.SCREEN_WIDTH, aspectRatio: 16 / 9, backgroundColor: color.pictureGround },
});
