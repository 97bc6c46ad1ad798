import { useCallback, useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import { NavigationContext } from '@react-navigation/native';
import { unlessSame } from '@/utils/values';
import { askUntilThere, onChance, type OnVisit } from './askAgain';

/** What is `missing` may be on its way again: whoever has gone without it sees no loader for that. */
export type LoadState = 'coming' | 'there' | 'missing';

/** Follows the page that the component is on, if any. */
function useOnVisit(): OnVisit {
  const { current: page } = useRef(useContext(NavigationContext));
  return useCallback(
    (listener) => {
      if (!page) return () => {};
      // A page tells in the same way that it has just been opened.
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
 * Loads what a component shows: when it appears, when `reason` changes, and again until it is there. `load` answers
 * whether it is, and leaves alone what is in sight when it fails. After the wait it can ask whether its reason still holds.
 */
export function useLoad(
  load: (isCurrent: () => boolean) => Promise<boolean>,
  reason?: string | number | boolean,
) {
  const [told, setTold] = useState<{ state: LoadState; reason?: typeof reason }>({ state: 'coming', reason });
  const asking = useRef<ReturnType<typeof askUntilThere>>(undefined);
  const onVisit = useOnVisit();
  const ask = useEffectEvent(load);
  useEffect(() => {
    let isCurrent = true;
    const set = (state: LoadState) => setTold((before) => unlessSame(before, { state, reason }));
    set('coming');
    const tell = (isThere: boolean) => set(isThere ? 'there' : 'missing');
    const { stop } = (asking.current = askUntilThere(async () => ask(() => isCurrent), tell, { onVisit }));
    return () => {
      isCurrent = false;
      stop();
    };
  }, [reason, onVisit]);

  /** For whoever presses a button. */
  const tryAgain = useCallback(() => {
    setTold((before) => ({ ...before, state: 'coming' }));
    asking.current?.tryNow();
  }, []);
  // What was told of another reason says nothing of this one, not even for a moment.
  const state = told.reason === reason ? told.state : 'coming';
  return { state, tryAgain };
}

/** For what has failed in another way: tries again whenever there is a chance, as long as the component is there. */
export function useTryAgain(tryAgain: () => void): void {
  const onVisit = useOnVisit();
  const run = useEffectEvent(tryAgain);
  // A page that begins to load by itself takes the component away first.
  useEffect(() => onChance(() => run(), onVisit), [onVisit]);
}
