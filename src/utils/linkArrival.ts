import { useEffect, useEffectEvent } from 'react';
import { createListenerList } from './listenerList';

const arrivalListeners = createListenerList();

/** Call this when an external link is about to open its page. */
export const notifyLinkArrival = arrivalListeners.notify;

/** Closes a popup that would cover the page opened by a link. */
export function useCloseOnLink(close: (() => void) | undefined): void {
  const closeNow = useEffectEvent(() => close?.());
  useEffect(() => arrivalListeners.add(() => closeNow()), []);
}
