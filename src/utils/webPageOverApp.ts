import { listenerList } from './listenerList';

/** The number of web pages that cover the app. On iPhones, the app stays active below them. */
let openPages = 0;
const covers = listenerList();

export const isAppCovered = (): boolean => openPages > 0;

export const onCoverChange = covers.add;

/** Notes that a web page covers the app. Returns the function to call when it closes. */
export function coverApp(): () => void {
  openPages += 1;
  covers.tell();
  return () => {
    openPages -= 1;
    covers.tell();
  };
}

/** Runs the step now, or as soon as no web page covers the app. */
export function whenUncovered(step: () => void): void {
  if (!isAppCovered()) return step();
  const stop = onCoverChange(() => {
    if (isAppCovered()) return;
    stop();
    // If a link closed the web page, let it open its own page first.
    setTimeout(() => whenUncovered(step));
  });
}
