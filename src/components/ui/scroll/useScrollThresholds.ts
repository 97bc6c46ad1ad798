import { useCallback, useState } from 'react';
import { moderateScale } from '@/theme/scale';

const BANNER_FROM = moderateScale(1300);
const BACK_TO_TOP_FROM = moderateScale(1050);

/** A scroll event, or the part of it that counts here. */
export type ScrolledTo = { nativeEvent: { contentOffset: { y: number } } };

/** Tells a long feed when to offer the way back to its top and the sticky subscription banner. */
export function useScrollThresholds() {
  const [showBackToTopButton, setShowBackToTopButton] = useState(false);
  const [showHomeBanner, setShowHomeBanner] = useState(false);
  const handleScroll = useCallback(({ nativeEvent }: ScrolledTo) => {
    const { y } = nativeEvent.contentOffset;
    setShowHomeBanner(y > BANNER_FROM);
    setShowBackToTopButton(y > BACK_TO_TOP_FROM);
  }, []);
  return { handleScroll, showBackToTopButton, showHomeBanner };
}
