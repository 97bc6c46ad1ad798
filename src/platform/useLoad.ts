import { useCallback, useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import { NavigationContext } from '@react-navigation/native';
import { reuseIfEqual } from '@/utils/values';
import { retryUntilLoaded, onRetryOpportunity, type SubscribeToPageReturns } from './retry';

/** During automatic retries, `useLoad` returns "failed", so that no loader appears. */
export type LoadStatus = 'loading' | 'loaded' | 'failed';

/** Returns a function that calls its listener each time the user returns to this component's page. */
function useSubscribeToPageReturns(): SubscribeToPageReturns {
  const { current: page } = useRef(useContext(NavigationContext));
  return useCallback(
    (listener) => {
      if (!page) return () => {};
      // "focus" is also emitted when the page opens.
      let isAway = !page.isFocused();
      const handleFocus = () => {
        if (isAway) listener();
        isAway = false;
      };
      const unsubscribers = [
        page.addListener('blur', () => void (isAway = true)),
        page.addListener('focus', handleFocus),
      ];
      return () => unsubscribers.forEach((unsubscribe) => unsubscribe());
    },
    [page],
  );
}

/**
 * Loads a component's data on mount and when `reloadKey` changes. Retries until `load` returns true. If `load` fails,
 * it must not change what is on the screen. After each `await`, it can call `isCurrent` to check that the component is
 * still mounted and `reloadKey` is still the same.
 */
export function useLoad(
  load: (isCurrent: () => boolean) => Promise<boolean>,
  reloadKey?: string | number | boolean,
) {
  const [result, setResult] = useState<{ status: LoadStatus; reloadKey?: typeof reloadKey }>({
    status: 'loading',
    reloadKey,
  });
  const retryHandle = useRef<ReturnType<typeof retryUntilLoaded>>(undefined);
  const subscribeToPageReturns = useSubscribeToPageReturns();
  const runLoad = useEffectEvent(load);
  useEffect(() => {
    let isCurrent = true;
    const setStatus = (status: LoadStatus) =>
      setResult((previous) => reuseIfEqual(previous, { status, reloadKey }));
    setStatus('loading');
    const handleResult = (hasLoaded: boolean) => setStatus(hasLoaded ? 'loaded' : 'failed');
    const { stop } = (retryHandle.current = retryUntilLoaded(
      async () => runLoad(() => isCurrent),
      handleResult,
      { subscribeToPageReturns },
    ));
    return () => {
      isCurrent = false;
      stop();
    };
  }, [reloadKey, subscribeToPageReturns]);

  /** Retries immediately and shows the loader. Call this when the user taps a button. */
  const tryAgain = useCallback(() => {
    setResult((previous) => ({ ...previous, status: 'loading' }));
    retryHandle.current?.tryNow();
  }, []);
  // The result may still be that of the previous `reloadKey`, because the effect only runs after this render.
  const status = result.reloadKey === reloadKey ? result.status : 'loading';
  return { status, tryAgain };
}

/** Calls `tryAgain` when a retry may succeed, for components that don't load their data with `useLoad`. */
export function useAutoRetry(tryAgain: () => void): void {
  const subscribeToPageReturns = useSubscribeToPageReturns();
  const retry = useEffectEvent(tryAgain);
  useEffect(() => onRetryOpportunity(() => retry(), subscribeToPageReturns), [subscribeToPageReturns]);
}
