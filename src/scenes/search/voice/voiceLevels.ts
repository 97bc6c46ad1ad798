import { Animated } from 'react-native';

const RESTING_HEIGHT = 10;

/** The volume decides which group of levels rises. Each level has its own peak. */
const GROUPS = [
  { above: 7, first: 20, heights: [40, 45, 50, 55, 60, 65, 70] },
  { above: 4, first: 8, heights: [60, 65, 70, 75, 80, 85, 90, 95, 100, 105, 110, 115] },
  { above: 0.999, first: 0, heights: [20, 25, 30, 35, 40, 45, 50, 55] },
];

/** Creates the 27 levels that the bars of a voice search follow. */
export function createVoiceLevels() {
  const heights = Array.from({ length: 27 }, () => new Animated.Value(1));
  const riseGroup = ({ first, heights: peaks }: (typeof GROUPS)[number]) =>
    peaks.forEach((peak, place) => {
      const height = heights[first + place];
      height.setValue(1);
      Animated.sequence([
        Animated.timing(height, { toValue: peak / RESTING_HEIGHT, duration: 250, useNativeDriver: true }),
        Animated.spring(height, { toValue: 1, useNativeDriver: true }),
      ]).start();
    });
  return {
    /** In multiples of a resting bar's height. */
    heights,
    rise(volume: number): void {
      const group = GROUPS.find(({ above }) => volume > above);
      if (group) riseGroup(group);
    },
    riseAll: (): void => GROUPS.forEach(riseGroup),
  };
}
