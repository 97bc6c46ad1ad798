import { memo } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

/**
 * Groups of adjacent bars. The first number is how many bars there are, and the second is the level that they follow,
 * from 1 to 27.
 */
// prettier-ignore
const BAR_GROUPS = [
  [3, 1], [3, 2], [3, 3], [1, 8], [2, 3], [3, 4], [3, 7], [3, 8], [3, 4], [3, 3], [3, 2], [3, 8],
  [3, 7], [3, 4], [3, 3], [3, 1], [3, 9], [3, 12], [3, 13], [3, 10], [3, 9], [3, 20], [3, 15], [6, 19],
  [3, 18], [3, 17], [3, 12], [3, 11], [3, 10], [5, 9], [3, 12], [1, 26], [1, 12], [1, 26], [5, 27], [3, 21],
  [10, 24], [5, 21], [5, 27], [5, 21], [3, 27], [3, 21], [5, 24], [3, 21], [5, 22], [3, 21],
];

/** From rose on the left to blue on the right. */
const getBarColor = (groupIndex: number) => `hsl(${340 - (groupIndex / BAR_GROUPS.length) * 120}, 90%, 65%)`;

export const VoiceLevelBars = memo(function VoiceLevelBars({
  levelHeights,
}: {
  levelHeights: Animated.Value[];
}) {
  return (
    <View accessibilityLabel="Listening" style={styles.row}>
      {BAR_GROUPS.map(([count, level], groupIndex) => (
        <Animated.View
          key={groupIndex}
          style={[styles.group, { transform: [{ scaleY: levelHeights[level - 1] }] }]}
        >
          {Array.from({ length: count }, (_, bar) => (
            <View key={bar} style={[styles.bar, { backgroundColor: getBarColor(groupIndex) }]} />
          ))}
        </Animated.View>
      ))}
    </View>
  );
});

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', height: 120 },
  group: { flexDirection: 'row' },
  bar: { width: 1, height: 10, marginLeft: 1, borderRadius: 5 },
});
