import { useWindowDimensions } from 'react-native';

/** The size of a video on a page: as wide as the phone when it is upright, also after somebody has unfolded it. */
export function useInlineSize() {
  const window = useWindowDimensions();
  const width = Math.min(window.width, window.height);
  return { width, height: (width * 9) / 16 };
}
