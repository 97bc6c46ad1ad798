import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { resultRowStyle } from './SearchResultRow';

const ROWS = [0, 1, 2, 3, 4, 5, 6, 7];

export const SearchResultSkeleton = memo(function SearchResultSkeleton() {
  return (
    <View accessibilityLabel="Searching" style={styles.rows}>
      {ROWS.map((row) => (
        <View key={row} style={resultRowStyle}>
          <SkeletonBlock wrapperStyle={styles.poster} />
          <View style={styles.textColumn}>
            <SkeletonBlock wrapperStyle={styles.name} />
            <SkeletonBlock wrapperStyle={styles.facts} />
          </View>
        </View>
      ))}
    </View>
  );
});

const styles = StyleSheet.create({
  rows: { flex: 1, gap: moderateScale(8), overflow: 'hidden', paddingHorizontal: PAGE_MARGIN },
  poster: { width: moderateScale(50), height: moderateScale(75), borderRadius: 5 },
  textColumn: { gap: moderateScale(8) },
  name: { width: moderateScale(160), height: moderateScale(14), borderRadius: 2 },
  facts: { width: moderateScale(110), height: moderateScale(11), borderRadius: 2 },
});
