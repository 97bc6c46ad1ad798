import { listenerList } from './listenerList';

/** Web pages that lie over the app. An iPhone goes on as if nothing had happened below them. */
let openPages = 0;
const covers = listenerList();

export const isAppCovered = (): boolean => openPages > 0;

export const onCoverChange = covers.add;

/** Notes that a web page lies over the app, and gives the step that takes the note away. */
export function coverApp(): () => void {
  openPages += 1;
  covers.tell();
  return () => {
    openPages -= 1;
    covers.tell();
  };
}

/** Takes the step now, or as soon as no web page lies over the app any more. */
export function whenUncovered(step: () => void): void {
  if (!isAppCovered()) return step();
  const stop = onCoverChange(() => {
    if (isAppCovered()) return;
    stop();
    // A link that has closed the web page opens its own page first.
    setTimeout(() => whenUncovered(step));
  });
}
