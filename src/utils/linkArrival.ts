import { useEffect, useEffectEvent } from 'react';
import { listenerList } from './listenerList';

const arrivals = listenerList();

/** A link from outside is about to open its page. */
export const linkArrived = arrivals.tell;

/** Closes what would lie over the page that a link opens. */
export function useClosedByLinks(close: (() => void) | undefined): void {
  const closeNow = useEffectEvent(() => close?.());
  useEffect(() => arrivals.add(() => closeNow()), []);
}
