import { useWindowDimensions } from 'react-native';

/** Returns the size of an inline video: as wide as the phone in portrait, even after it has been unfolded. */
export function useInlineSize() {
  const window = useWindowDimensions();
  const width = Math.min(window.width, window.height);
  return { width, height: (width * 9) / 16 };
}
