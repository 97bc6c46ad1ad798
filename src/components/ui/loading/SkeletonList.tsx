import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { PAGE_EDGE } from '@/theme/pageEdge';
import { moderateScale } from '@/theme/scale';
import { SkeletonBlock } from './SkeletonBlock';

const ROWS = [0, 1, 2];

export const SkeletonList = memo(function SkeletonList() {
  return (
    <View style={styles.list}>
      {ROWS.map((row) => (
        <View key={row} style={styles.row}>
          <SkeletonBlock wrapperStyle={styles.picture} />
          <View style={styles.texts}>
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

const textBlock = (width: number, height: number) => ({
  width: moderateScale(width),
  height: moderateScale(height),
  borderRadius: 2,
});

const styles = StyleSheet.create({
  list: { marginTop: moderateScale(10), marginLeft: PAGE_EDGE },
  row: { flexDirection: 'row', marginBottom: moderateScale(15) },
  picture: { width: moderateScale(82), height: moderateScale(113), borderRadius: 10 },
  texts: { width: moderateScale(250), marginLeft: moderateScale(15) },
  heading: textBlock(260, 45),
  secondLine: { marginTop: moderateScale(16) },
  shortLine: textBlock(60, 10),
  lastLine: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(10),
    marginTop: moderateScale(22),
  },
  chip: textBlock(30, 18),
  chipText: textBlock(50, 10),
});
