import { useCallback, useState } from 'react';
import { moderateScale } from '@/theme/scale';

const BANNER_OFFSET = moderateScale(1300);
const BACK_TO_TOP_OFFSET = moderateScale(1050);

/** The only part of a scroll event that `handleScroll` needs. */
export type ScrollOffsetEvent = { nativeEvent: { contentOffset: { y: number } } };

/** Tracks whether a long feed is scrolled far enough for the back-to-top button and the sticky subscription banner. */
export function useScrollThresholds() {
  const [showBackToTopButton, setShowBackToTopButton] = useState(false);
  const [showHomeBanner, setShowHomeBanner] = useState(false);
  const handleScroll = useCallback(({ nativeEvent }: ScrollOffsetEvent) => {
    const { y } = nativeEvent.contentOffset;
    setShowHomeBanner(y > BANNER_OFFSET);
    setShowBackToTopButton(y > BACK_TO_TOP_OFFSET);
  }, []);
  return { handleScroll, showBackToTopButton, showHomeBanner };
}
