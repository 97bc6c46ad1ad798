import { useEffect, useEffectEvent } from 'react';

const listeners = new Set<() => void>();

/** A link from outside is about to open its page. */
export const linkArrived = (): void => [...listeners].forEach((listener) => listener());

/** Closes what would lie over the page that a link opens. */
export function useClosedByLinks(close: (() => void) | undefined): void {
  const closeNow = useEffectEvent(() => close?.());
  useEffect(() => {
    const listener = () => closeNow();
    listeners.add(listener);
    return () => void listeners.delete(listener);
  }, []);
}
