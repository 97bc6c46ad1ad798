import { useEffect, useEffectEvent, useRef } from 'react';
import { useIsFocused } from '@react-navigation/native';

/**
 * What the share button of a page does. A card may not know the address of its title's page: then the title is shared
 * as soon as the server has told, unless the person has gone on by then.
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
