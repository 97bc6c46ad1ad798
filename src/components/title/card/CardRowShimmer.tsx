import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { countVisibleCards } from '@/components/ui/scroll/countVisibleCards';

type CardRowShimmerProps = {
  /** Whether to show placeholders for two lines of text under each image. */
  firstLine?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
};

const CARD_WIDTH = 175;
const GAP = 10;
const CARD_INDEXES = Array.from({ length: countVisibleCards(CARD_WIDTH, GAP) }, (_card, index) => index);

/** Placeholder for a row of wide images. */
export const CardRowShimmer = memo(function CardRowShimmer({
  firstLine = true,
  containerStyle,
}: CardRowShimmerProps) {
  return (
    <View style={[styles.row, containerStyle]}>
      {CARD_INDEXES.map((index) => (
        <View key={index} style={styles.card}>
          <SkeletonBlock wrapperStyle={styles.image} />
          {firstLine && <SkeletonBlock wrapperStyle={styles.firstLine} />}
          {firstLine && <SkeletonBlock wrapperStyle={styles.secondLine} />}
        </View>
      ))}
    </View>
  );
});

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: GAP, height: 170, marginTop: 10, overflow: 'hidden' },
  card: { gap: 8 },
  image: { width: CARD_WIDTH, height: 103, borderRadius: 10 },
  firstLine: { width: 130, height: 15, borderRadius: 2 },
  secondLine: { width: 70, height: 15, borderRadius: 2 },
});
