import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { SkeletonBlock } from './SkeletonBlock';

const ROWS = [0, 1, 2, 3, 4];

/** Placeholder for a list of reviews. */
export const SkeletonList = memo(function SkeletonList() {
  return (
    <View style={styles.list}>
      {ROWS.map((row) => (
        <View key={row} style={styles.row}>
          <SkeletonBlock wrapperStyle={styles.image} />
          <View style={styles.textColumn}>
            <SkeletonBlock wrapperStyle={styles.heading} />
            <View style={styles.secondLine}>
              <SkeletonBlock wrapperStyle={styles.shortLine} />
            </View>
            <View style={styles.lastLine}>
              <SkeletonBlock wrapperStyle={styles.chip} />
              <SkeletonBlock wrapperStyle={styles.chipText} />
            </View>
          </View>
        </View>
      ))}
    </View>
  );
});

const getTextBlockStyle = (width: number, height: number) => ({
  width: moderateScale(width),
  height: moderateScale(height),
  borderRadius: 2,
});

const styles = StyleSheet.create({
  list: { marginTop: moderateScale(15), marginLeft: PAGE_MARGIN },
  // The margin is as tall as the divider between reviews.
  row: { flexDirection: 'row', marginBottom: 1 + 2 * moderateScale(12) },
  image: { width: moderateScale(66), height: moderateScale(97), borderRadius: moderateScale(5) },
  textColumn: { width: moderateScale(250), marginLeft: moderateScale(12) },
  heading: getTextBlockStyle(250, 38),
  secondLine: { marginTop: moderateScale(12) },
  shortLine: getTextBlockStyle(60, 10),
  lastLine: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(10),
    marginTop: moderateScale(14),
  },
  chip: getTextBlockStyle(30, 18),
  chipText: getTextBlockStyle(50, 10),
});
