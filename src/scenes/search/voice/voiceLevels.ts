import { Animated } from 'react-native';

/** The height of the bars in `VoiceLevelBars` during silence. */
const RESTING_HEIGHT = 10;

/** The volume determines which group of levels rises. Each level has its own peak height. */
const LEVEL_GROUPS = [
  { above: 7, firstLevel: 20, peaks: [40, 45, 50, 55, 60, 65, 70] },
  { above: 4, firstLevel: 8, peaks: [60, 65, 70, 75, 80, 85, 90, 95, 100, 105, 110, 115] },
  // Not 1, so that a volume of exactly 1 is included.
  { above: 0.999, firstLevel: 0, peaks: [20, 25, 30, 35, 40, 45, 50, 55] },
];

/** Creates the 27 animated levels that `VoiceLevelBars` shows. */
export function createVoiceLevels() {
  const heights = Array.from({ length: 27 }, () => new Animated.Value(1));
  const raiseGroup = ({ firstLevel, peaks }: (typeof LEVEL_GROUPS)[number]) =>
    peaks.forEach((peak, index) => {
      const height = heights[firstLevel + index];
      height.setValue(1);
      Animated.sequence([
        Animated.timing(height, { toValue: peak / RESTING_HEIGHT, duration: 250, useNativeDriver: true }),
        Animated.spring(height, { toValue: 1, useNativeDriver: true }),
      ]).start();
    });
  return {
    /** The levels' heights, in multiples of a resting bar's height. */
    heights,
    raiseFor(volume: number): void {
      const group = LEVEL_GROUPS.find(({ above }) => volume > above);
      if (group) raiseGroup(group);
    },
    raiseAll: (): void => LEVEL_GROUPS.forEach(raiseGroup),
  };
}
