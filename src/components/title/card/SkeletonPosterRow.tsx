import { memo } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { SkeletonBlock } from '@/components/ui/loading/SkeletonBlock';

const CARD_INDEXES = [0, 1, 2, 3, 4];

export const SkeletonPosterRow = memo(function SkeletonPosterRow({ small = false }: { small?: boolean }) {
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={small ? styles.smallRow : styles.row}
    >
      {CARD_INDEXES.map((index) => (
        <View key={index} style={styles.card}>
          <SkeletonBlock wrapperStyle={small ? styles.smallPoster : styles.poster} />
          <View style={styles.firstLine}>
            <SkeletonBlock wrapperStyle={styles.line} />
          </View>
          <View style={styles.secondLine}>
            <SkeletonBlock wrapperStyle={styles.line} />
          </View>
          <View style={styles.lastLine}>
            <SkeletonBlock wrapperStyle={styles.longLine} />
          </View>
        </View>
      ))}
    </ScrollView>
  );
});

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    height: moderateScale(280),
    marginTop: moderateScale(10),
    marginLeft: PAGE_MARGIN,
  },
  smallRow: { flexDirection: 'row', height: 230, marginLeft: PAGE_MARGIN },
  card: { width: moderateScale(110), marginRight: moderateScale(13) },
  poster: { width: moderateScale(102), height: moderateScale(153), borderRadius: 10 },
  smallPoster: { width: moderateScale(92), height: moderateScale(123), borderRadius: 10 },
  firstLine: { marginTop: moderateScale(5) },
  secondLine: { marginTop: moderateScale(7) },
  lastLine: { marginTop: moderateScale(15) },
  line: { width: moderateScale(70), height: moderateScale(15), borderRadius: 2 },
  longLine: { width: moderateScale(110), height: moderateScale(15), borderRadius: 2 },
});
