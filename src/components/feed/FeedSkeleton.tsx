import { ScrollView, StyleSheet, View, type DimensionValue } from 'react-native';
import { color } from '@/theme/colors';
import { Pulse } from '@/components/ui/loading/Pulse';

type FeedSkeletonProps = {
  /** The screen shows its own header and filter bar. */
  filter?: boolean;
};

const CHIPS = [1, 2, 3, 4];
const CARDS = [1, 2, 3, 4, 5];
/** The widths of the bars in the lines beside a poster. */
const LINES: [DimensionValue, DimensionValue][] = [
  ['30%', '30%'],
  ['40%', '20%'],
  ['20%', '20%'],
];
const BUTTONS: DimensionValue[] = ['20%', '20%', '50%'];

/** Stands in for a feed of large title cards. */
export const FeedSkeleton = ({ filter = false }: FeedSkeletonProps) => (
  <ScrollView showsVerticalScrollIndicator={false}>
    <Pulse style={[styles.page, !filter && styles.belowStatusBar]}>
      {!filter && (
        <>
          <View style={styles.row}>
            <View style={[styles.block, styles.heading]} />
            <View style={[styles.block, styles.profile]} />
          </View>
          <View style={styles.row}>
            {CHIPS.map((chip) => (
              <View key={chip} style={[styles.block, styles.chip]} />
            ))}
          </View>
        </>
      )}
      <View style={[styles.block, styles.bar]} />
      <View style={styles.row}>
        <View style={[styles.block, styles.shortBar]} />
      </View>
      {CARDS.map((card) => (
        <View key={card} style={styles.card}>
          <View style={[styles.block, styles.poster]} />
          <View style={styles.facts}>
            <View style={[styles.block, styles.title]} />
            {LINES.map(([first, second], line) => (
              <View key={line} style={styles.line}>
                <View style={[styles.block, styles.word, { width: first }]} />
                <View style={[styles.block, styles.word, { width: second }]} />
              </View>
            ))}
            <View style={styles.line}>
              {BUTTONS.map((width, button) => (
                <View key={button} style={[styles.block, styles.button, { width }]} />
              ))}
            </View>
          </View>
        </View>
      ))}
      <View style={styles.end} />
    </Pulse>
  </ScrollView>
);

const styles = StyleSheet.create({
  page: { alignItems: 'center', gap: 14, paddingBottom: 80 },
  belowStatusBar: { paddingTop: 50 },
  block: { borderRadius: 4, backgroundColor: color.skeleton },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', width: '90%' },
  heading: { width: '50%', height: 31 },
  profile: { width: 30, height: 30, borderRadius: 15 },
  chip: { width: '20%', height: 35 },
  bar: { width: '100%', height: 35 },
  shortBar: { width: '80%', height: 35 },
  card: { flexDirection: 'row', width: '95%', height: 201, marginVertical: 17, paddingHorizontal: 10 },
  poster: { flex: 5 },
  facts: { flex: 6, justifyContent: 'space-between', paddingLeft: 12 },
  title: { width: '85%', height: 22 },
  line: { flexDirection: 'row', gap: 10 },
  word: { height: 14 },
  button: { height: 34, flexShrink: 1 },
  end: { width: '95%', height: 160 },
});
