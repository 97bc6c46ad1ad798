import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SkeletonPosterRow } from '@/components/title/card/SkeletonPosterRow';
import { TitleHeaderSkeleton } from '@/components/title/facts/TitleHeaderSkeleton';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { layout } from '@/theme/layout';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';

/** Shown while the title is loading if not even its name is known, for example because a link opened the page. */
export const TitleDetailSkeleton = () => (
  <View aria-label="Loading">
    <TitleHeaderSkeleton />
    <TrailersSectionSkeleton />
    <SectionSkeleton>
      <DetailShimmerList />
    </SectionSkeleton>
  </View>
);

/** Shown below the facts while the rest of the title is loading. */
export const TrailersSectionSkeleton = () => (
  <SectionSkeleton>
    <TrailerCardsSkeleton />
  </SectionSkeleton>
);

const SectionSkeleton = ({ children }: { children: ReactNode }) => (
  <View style={styles.section}>
    <SkeletonBlock wrapperStyle={styles.heading} />
    {children}
  </View>
);

const TrailerCardsSkeleton = () => (
  <View style={styles.cards}>
    {[0, 1, 2].map((index) => (
      <SkeletonBlock key={index} wrapperStyle={styles.card} />
    ))}
  </View>
);

/** Placeholder for a list of episodes or reviews. */
const DetailShimmerList = () =>
  [0, 1, 2, 3].map((index) => (
    <View key={index} style={styles.listRow}>
      <SkeletonBlock wrapperStyle={styles.listBlock} />
    </View>
  ));

export const SimilarSectionPlaceholder = () => (
  <View>
    <View style={styles.similarHeader}>
      <SkeletonBlock wrapperStyle={styles.similarHeading} />
      <SkeletonBlock wrapperStyle={styles.similarLink} />
    </View>
    <SkeletonPosterRow />
  </View>
);

const LIST_WIDTH = layout.SCREEN_WIDTH - 2 * PAGE_MARGIN;
const rounded = { borderRadius: moderateScale(4) };

const styles = StyleSheet.create({
  section: { marginTop: moderateScale(22), marginLeft: PAGE_MARGIN },
  heading: { ...rounded, width: moderateScale(130), height: moderateScale(16) },
  cards: { flexDirection: 'row', gap: moderateScale(10), marginTop: moderateScale(10), overflow: 'hidden' },
  card: { ...rounded, width: moderateScale(170), height: moderateScale(96) },
  listRow: { marginTop: moderateScale(10) },
  listBlock: { ...rounded, width: LIST_WIDTH, height: moderateScale(70) },

  similarHeader: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    height: 30,
    marginTop: moderateScale(30),
    marginHorizontal: PAGE_MARGIN,
  },
  similarHeading: { ...rounded, width: 70, height: 14 },
  similarLink: { ...rounded, width: 50, height: 14 },
});
