import { useEffect, useEffectEvent, useRef } from 'react';
import { useIsFocused } from '@react-navigation/native';

/**
 * Returns the press handler of a page's share button. The page may not know the title's web address yet. The title is
 * then shared once the address is known, unless the user has left the page.
 */
export function useShare(isAddressKnown: boolean, share: () => void): () => void {
  const isSharePending = useRef(false);
  const isFocused = useIsFocused();
  const shareNow = useEffectEvent(share);
  useEffect(() => {
    if (isFocused && !isAddressKnown) return;
    if (isFocused && isSharePending.current) shareNow();
    isSharePending.current = false;
  }, [isFocused, isAddressKnown]);
  return () => {
    if (isAddressKnown) share();
    else isSharePending.current = true;
  };
}
