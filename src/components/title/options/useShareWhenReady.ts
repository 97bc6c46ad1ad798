import { useEffect, useEffectEvent, useRef } from 'react';
import { useIsFocused } from '@react-navigation/native';

/**
 * Returns the press handler of a page's share button. If the title's URL is still loading, the title is shared as soon
 * as `isReady` is true, unless the user has left the page.
 */
export function useShareWhenReady(isReady: boolean, share: () => void): () => void {
  const isSharePending = useRef(false);
  const isFocused = useIsFocused();
  const shareNow = useEffectEvent(share);
  useEffect(() => {
    if (isFocused && !isReady) return;
    if (isFocused && isSharePending.current) shareNow();
    isSharePending.current = false;
  }, [isFocused, isReady]);
  return () => {
    if (isReady) share();
    else isSharePending.current = true;
  };
}
