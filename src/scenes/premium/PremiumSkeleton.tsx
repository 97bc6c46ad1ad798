import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { MAIN_HEADER_HEIGHT } from '@/components/page/header/MainHeader';
import { CardRowShimmer } from '@/components/title/card/CardRowShimmer';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { BannerShimmer, HeadingShimmer, ProviderRowShimmer } from './skeletons';

export const PremiumSkeleton = memo(function PremiumSkeleton() {
  const { top } = useSafeAreaInsets();
  return (
    <View accessibilityLabel="Loading" style={[styles.page, { paddingTop: MAIN_HEADER_HEIGHT + top }]}>
      <BannerShimmer />
      <View style={styles.rows}>
        <HeadingShimmer />
        <ProviderRowShimmer />
        <HeadingShimmer />
        <CardRowShimmer />
        <HeadingShimmer />
        <CardRowShimmer firstLine={false} />
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden' },
  rows: { gap: moderateScale(10), paddingLeft: PAGE_MARGIN },
});
