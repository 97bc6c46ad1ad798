import { useEffect, useEffectEvent } from 'react';
import { createListenerList } from './listenerList';

const linkListeners = createListenerList();

/** Call this when an external link is about to open its page. */
export const notifyIncomingLink = linkListeners.notify;

/** Closes a popup that would cover the page opened by a link. */
export function useCloseOnIncomingLink(close: (() => void) | undefined): void {
  const closeNow = useEffectEvent(() => close?.());
  useEffect(() => linkListeners.add(() => closeNow()), []);
}
