import { ScrollView, StyleSheet, View, type DimensionValue } from 'react-native';
import { color } from '@/theme/colors';
import { PAGE_MARGIN } from '@/theme/pageMargin';
import { moderateScale } from '@/theme/scale';
import { getScaledCardLayout } from '@/components/title/card/cardLayout';
import { Pulse } from '@/components/ui/loading/Pulse';

type FeedSkeletonProps = {
  /** Whether the screen already shows its own header and filter bar. If not, the skeleton has placeholders for them. */
  filter?: boolean;
  /** Whether the titles have headings, as in the calendar. */
  hasHeadings?: boolean;
};

const PILLS = [1, 2, 3, 4];
const CARDS = [1, 2, 3, 4, 5];
/** The widths of the bars in the lines beside a poster. */
const BAR_WIDTHS: [DimensionValue, DimensionValue][] = [
  ['30%', '30%'],
  ['40%', '20%'],
  ['20%', '20%'],
];
const BUTTON_WIDTHS: DimensionValue[] = ['20%', '20%', '50%'];

export const FeedSkeleton = ({ filter = false, hasHeadings = false }: FeedSkeletonProps) => (
  <ScrollView showsVerticalScrollIndicator={false}>
    <Pulse style={[styles.page, !filter && styles.belowStatusBar]}>
      {!filter && (
        <>
          <View style={styles.row}>
            <View style={[styles.block, styles.heading]} />
            <View style={[styles.block, styles.profile]} />
          </View>
          <View style={styles.row}>
            {PILLS.map((pill) => (
              <View key={pill} style={[styles.block, styles.pill]} />
            ))}
          </View>
        </>
      )}
      {hasHeadings && (
        <>
          <View style={[styles.block, styles.calendarHeader]} />
          <View style={[styles.block, styles.weekHeading]} />
        </>
      )}
      {CARDS.map((card) => (
        <View key={card} style={styles.card}>
          <View style={[styles.block, styles.poster]} />
          <View style={styles.facts}>
            <View style={[styles.block, styles.title]} />
            {BAR_WIDTHS.map(([firstWidth, secondWidth], line) => (
              <View key={line} style={styles.line}>
                <View style={[styles.block, styles.bar, { width: firstWidth }]} />
                <View style={[styles.block, styles.bar, { width: secondWidth }]} />
              </View>
            ))}
            <View style={styles.line}>
              {BUTTON_WIDTHS.map((width, button) => (
                <View key={button} style={[styles.block, styles.button, { width }]} />
              ))}
            </View>
          </View>
        </View>
      ))}
    </Pulse>
  </ScrollView>
);

const { poster: POSTER } = getScaledCardLayout();

const styles = StyleSheet.create({
  page: { paddingHorizontal: PAGE_MARGIN, paddingBottom: moderateScale(80) },
  belowStatusBar: { paddingTop: 50 },
  block: { borderRadius: 4, backgroundColor: color.skeleton },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginBottom: 14 },
  heading: { width: '50%', height: 31 },
  profile: { width: 30, height: 30, borderRadius: 15 },
  pill: { width: '20%', height: 35 },
  calendarHeader: { height: moderateScale(40) },
  weekHeading: { width: '60%', height: moderateScale(20), marginVertical: moderateScale(14) },
  card: {
    flexDirection: 'row',
    height: POSTER.height,
    marginTop: moderateScale(6),
    marginBottom: moderateScale(16),
  },
  poster: POSTER,
  facts: { flex: 1, justifyContent: 'space-between', paddingLeft: 12 },
  title: { width: '85%', height: 22 },
  line: { flexDirection: 'row', gap: 10 },
  bar: { height: 14 },
  button: { height: 34, flexShrink: 1 },
});
