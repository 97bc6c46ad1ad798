import { createListenerList } from './listenerList';

/** The number of web pages that cover the app. On iPhones, the app stays active underneath them. */
let openWebPageCount = 0;
const coverListeners = createListenerList();

export const isAppCovered = (): boolean => openWebPageCount > 0;

export const onAppCoveredChange = coverListeners.add;

/** Call this when a web page covers the app, and the returned function when it closes. */
export function markAppCovered(): () => void {
  openWebPageCount += 1;
  coverListeners.notify();
  return () => {
    openWebPageCount -= 1;
    coverListeners.notify();
  };
}

/** Runs the callback now, or as soon as no web page covers the app. */
export function whenAppUncovered(callback: () => void): void {
  if (!isAppCovered()) return callback();
  const unsubscribe = onAppCoveredChange(() => {
    if (isAppCovered()) return;
    unsubscribe();
    // If a link closed the web page, let it open its own page first.
    setTimeout(() => whenAppUncovered(callback));
  });
}
