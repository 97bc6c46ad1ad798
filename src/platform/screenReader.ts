import { createHtmlElement } from './browser/sheet';

const VISUALLY_HIDDEN =
  'position: absolute; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%)';

let liveRegion: HTMLElement | undefined;

/** Tells screen reader users about a visual change. For text on the screen, use `AnnouncedText` instead. */
export function announce(text: string): void {
  if (!liveRegion) {
    liveRegion = createHtmlElement('div', { role: 'status' });
    liveRegion.style.cssText = VISUALLY_HIDDEN;
    document.body.append(liveRegion);
  }
  // Screen readers only repeat the same text if it's in a new element.
  liveRegion.replaceChildren(createHtmlElement('p', { textContent: text }));
}

/** Announces the text after the current announcement, which iPhones would otherwise interrupt. */
export const queueAnnouncement = announce;

/** Always false in browsers, which don't reveal whether a screen reader is on. */
export const useIsScreenReaderOn = (): boolean => false;

/**
 * Whether videos can autoplay without drowning out a screen reader. False until the phone has reported that none is on,
 * but always true in browsers.
 */
export const isScreenReaderOff = (): boolean => true;

export const onScreenReaderChange = (_listener: () => void) => (): void => {};
