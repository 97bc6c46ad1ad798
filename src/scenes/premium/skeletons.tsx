import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useIsFocused } from '@react-navigation/native';
import { SERVICE_TILE_SHAPE } from '@/components/service/ServiceTile';
import { CarouselDots } from '@/components/ui/scroll/CarouselDots';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { InViewportWatcher } from '@/components/ui/scroll/InViewportWatcher';
import { color } from '@/theme/colors';
import { layout } from '@/theme/layout';
import { moderateScale } from '@/theme/scale';

export const BannerShimmer = () => (
  <View>
    <SkeletonBlock wrapperStyle={styles.banner} />
    <View style={styles.dots}>
      <CarouselDots activeIndex={-1} dotsLength={10} dotStyle={styles.dot} dotInactiveColor={color.frame} />
    </View>
  </View>
);

export const ProviderRowShimmer = () => (
  <View style={styles.logos}>
    {[0, 1, 2, 3, 4].map((logo) => (
      <SkeletonBlock key={logo} wrapperStyle={SERVICE_TILE_SHAPE} />
    ))}
  </View>
);

export const HeadingShimmer = () => <SkeletonBlock wrapperStyle={styles.rowHeading} />;

/** Placeholder for the widgets that haven't rendered yet. It's only animated while it's in view. */
export function WidgetListFooterShimmer() {
  const [isInView, setIsInView] = useState(false);
  const isStatic = !useIsFocused() || !isInView;
  return (
    <InViewportWatcher onChange={setIsInView} style={styles.footer}>
      <SkeletonBlock isStatic={isStatic} wrapperStyle={styles.footerHeading} />
      <SkeletonBlock isStatic={isStatic} wrapperStyle={styles.footerLink} />
    </InViewportWatcher>
  );
}

const LINE_WIDTH = layout.SCREEN_WIDTH - 20;

const styles = StyleSheet.create({
  banner: {
    width: layout.SCREEN_WIDTH,
    height: (layout.SCREEN_WIDTH * 9) / 16,
    borderRadius: 10,
  },
  dots: { marginTop: moderateScale(5), marginBottom: moderateScale(10) },
  dot: { width: 6, height: 6, marginHorizontal: moderateScale(2), borderRadius: 3 },
  logos: { flexDirection: 'row', gap: 10, overflow: 'hidden' },
  rowHeading: {
    width: moderateScale(140),
    height: moderateScale(14),
    marginTop: moderateScale(4),
    borderRadius: 2,
  },
  footer: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    marginHorizontal: 10,
    overflow: 'hidden',
  },
  footerHeading: { width: LINE_WIDTH * 0.7, height: 29, marginLeft: 10, borderRadius: 2 },
  footerLink: { width: LINE_WIDTH * 0.45, height: 29, marginLeft: 35, borderRadius: 2 },
});
