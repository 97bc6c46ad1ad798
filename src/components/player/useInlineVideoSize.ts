import { useWindowDimensions } from 'react-native';

/** Returns the size of an inline video: 16:9, and as wide as the phone in portrait. Changes when a phone is folded. */
export function useInlineVideoSize() {
  const windowSize = useWindowDimensions();
  const width = Math.min(windowSize.width, windowSize.height);
  return { width, height: (width * 9) / 16 };
}
