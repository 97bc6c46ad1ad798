import { useCallback, useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { moderateScale } from '@/theme/scale';

const BANNER_FROM = moderateScale(1300);
const BACK_TO_TOP_FROM = moderateScale(1050);

/** Tells a long feed when to offer the way back to its top and the sticky subscription banner. */
export function useScrollThresholds() {
  const [showBackToTopButton, setShowBackToTopButton] = useState(false);
  const [showHomeBanner, setShowHomeBanner] = useState(false);
  const handleScroll = useCallback(({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { y } = nativeEvent.contentOffset;
    setShowHomeBanner(y > BANNER_FROM);
    setShowBackToTopButton(y > BACK_TO_TOP_FROM);
  }, []);
  return { handleScroll, showBackToTopButton, showHomeBanner };
}
