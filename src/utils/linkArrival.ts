import { useEffect, useEffectEvent } from 'react';
import { listenerList } from './listenerList';

const arrivals = listenerList();

/** Call this when an external link is about to open its page. */
export const linkArrived = arrivals.tell;

/** Closes a popup that would cover the page opened by a link. */
export function useClosedByLinks(close: (() => void) | undefined): void {
  const closeNow = useEffectEvent(() => close?.());
  useEffect(() => arrivals.add(() => closeNow()), []);
}
