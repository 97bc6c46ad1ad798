import { useEffect, useEffectEvent, useRef } from 'react';
import { useIsFocused } from '@react-navigation/native';

/**
 * Returns what a page's share button does. Cards may not know the address of their title's page. The title is then
 * shared as soon as the server returns it, unless the user has moved on.
 */
export function useShare(isAddressKnown: boolean, share: () => void): () => void {
  const isWanted = useRef(false);
  const isFocused = useIsFocused();
  const shareNow = useEffectEvent(share);
  useEffect(() => {
    if (isFocused && !isAddressKnown) return;
    if (isFocused && isWanted.current) shareNow();
    isWanted.current = false;
  }, [isFocused, isAddressKnown]);
  return () => {
    if (isAddressKnown) share();
    else isWanted.current = true;
  };
}
