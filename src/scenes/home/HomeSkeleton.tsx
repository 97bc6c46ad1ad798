import { ScrollView, StyleSheet, View } from 'react-native';
import { color } from '@/theme/colors';
import { Pulse } from '@/components/ui/Pulse';
import { moderateScale } from '@/theme/scale';

const FIVE = [1, 2, 3, 4, 5];

/** Stands in for the whole of Home. */
export const HomeSkeleton = () => (
  <ScrollView showsVerticalScrollIndicator={false}>
    <Pulse style={styles.page}>
      <View style={styles.carousel}>
        <View style={styles.strip}>
          {FIVE.map((slide) => (
            <View key={slide} style={styles.slide}>
              <View style={[styles.block, styles.edge]} />
              <View style={[styles.block, styles.middle]} />
              <View style={[styles.block, styles.edge]} />
            </View>
          ))}
        </View>
        <View style={styles.dots}>
          {FIVE.map((dot) => (
            <View key={dot} style={[styles.block, styles.dot]} />
          ))}
        </View>
      </View>
      <Heading />
      <Posters />
      <Heading />
      <Posters />
      <Heading />
      <View style={[styles.block, styles.banner]} />
      <View style={[styles.block, styles.line, { width: '96%' }]} />
      <View style={[styles.block, styles.line, { width: '70%' }]} />
      <View style={[styles.block, styles.line, { width: '50%' }]} />
    </Pulse>
  </ScrollView>
);

const Heading = () => (
  <View style={styles.heading}>
    <View style={[styles.block, styles.title]} />
    <View style={[styles.block, styles.seeAll]} />
  </View>
);

const Posters = () => (
  <View style={styles.strip}>
    {FIVE.map((card) => (
      <View key={card} style={styles.card}>
        <View style={[styles.block, styles.poster]} />
        <View style={[styles.block, styles.line, { width: '80%' }]} />
        <View style={[styles.block, styles.line]} />
        <View style={[styles.block, styles.line, { width: '60%' }]} />
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  page: { gap: 10, paddingBottom: 20 },
  block: { borderRadius: 4, backgroundColor: color.skeleton },
  carousel: { height: moderateScale(350), justifyContent: 'flex-end', gap: 12 },
  strip: { flexDirection: 'row', gap: 12, overflow: 'hidden', paddingLeft: moderateScale(15) },
  slide: { flexDirection: 'row', justifyContent: 'space-between', width: '100%', height: 121, flexShrink: 0 },
  edge: { width: '5%' },
  middle: { width: '85%' },
  dots: { flexDirection: 'row', justifyContent: 'center', gap: 6 },
  dot: { width: 6, height: 6, borderRadius: 3 },
  heading: { flexDirection: 'row', justifyContent: 'space-between', marginHorizontal: moderateScale(15) },
  title: { width: '50%', height: 29 },
  seeAll: { width: '20%', height: 29 },
  card: { width: 100, gap: 8 },
  poster: { height: 153, borderRadius: 10 },
  line: { height: 12 },
  banner: { height: 200, borderRadius: 10 },
});
