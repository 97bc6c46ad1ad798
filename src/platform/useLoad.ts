import { useCallback, useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import { NavigationContext } from '@react-navigation/native';
import { reuseIfEqual } from '@/utils/values';
import { retryUntilLoaded, onRetryOpportunity, type OnVisit } from './retry';

/** `missing` data may be loading again, as automatic retries show no loader. */
export type LoadState = 'coming' | 'there' | 'missing';

/** Subscribes to returns to the page that the component is on, if any. */
function useOnVisit(): OnVisit {
  const { current: page } = useRef(useContext(NavigationContext));
  return useCallback(
    (listener) => {
      if (!page) return () => {};
      // "focus" is also emitted when a page has just been opened.
      let isAway = !page.isFocused();
      const comeBack = () => {
        if (isAway) listener();
        isAway = false;
      };
      const endings = [
        page.addListener('blur', () => void (isAway = true)),
        page.addListener('focus', comeBack),
      ];
      return () => endings.forEach((end) => end());
    },
    [page],
  );
}

/**
 * Loads what a component shows, on mount and when `reason` changes, and retries until it succeeds. `load` returns
 * whether it succeeded, and must leave the screen as it is if it fails. After waiting, it can call `isCurrent` to check
 * whether its reason still holds.
 */
export function useLoad(
  load: (isCurrent: () => boolean) => Promise<boolean>,
  reason?: string | number | boolean,
) {
  const [told, setTold] = useState<{ state: LoadState; reason?: typeof reason }>({ state: 'coming', reason });
  const asking = useRef<ReturnType<typeof retryUntilLoaded>>(undefined);
  const onVisit = useOnVisit();
  const ask = useEffectEvent(load);
  useEffect(() => {
    let isCurrent = true;
    const set = (state: LoadState) => setTold((before) => reuseIfEqual(before, { state, reason }));
    set('coming');
    const tell = (isThere: boolean) => set(isThere ? 'there' : 'missing');
    const { stop } = (asking.current = retryUntilLoaded(async () => ask(() => isCurrent), tell, { onVisit }));
    return () => {
      isCurrent = false;
      stop();
    };
  }, [reason, onVisit]);

  /** Retries at once and shows the loader, for users who press a button. */
  const tryAgain = useCallback(() => {
    setTold((before) => ({ ...before, state: 'coming' }));
    asking.current?.tryNow();
  }, []);
  // A result for another reason says nothing about this one, not even for a single render.
  const state = told.reason === reason ? told.state : 'coming';
  return { state, tryAgain };
}

/** For what fails in its own way. Calls `tryAgain` when there is a reason to retry, while the component is mounted. */
export function useAutoRetry(tryAgain: () => void): void {
  const onVisit = useOnVisit();
  const run = useEffectEvent(tryAgain);
  // A page that starts to reload by itself unmounts the component first.
  useEffect(() => onRetryOpportunity(() => run(), onVisit), [onVisit]);
}
