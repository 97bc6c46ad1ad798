import { element } from './browser/sheet';

const VISUALLY_HIDDEN =
  'position: absolute; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%)';

let region: HTMLElement | undefined;

/** Tells screen reader users about visual changes. For text that is on the screen, use live regions instead. */
export function announce(text: string): void {
  if (!region) {
    region = element('div', { role: 'status' });
    region.style.cssText = VISUALLY_HIDDEN;
    document.body.append(region);
  }
  // The same text is only announced again if it's in a new element.
  region.replaceChildren(element('p', { textContent: text }));
}

export const queueAnnouncement = announce;

/** Whether a screen reader is on. Browsers don't tell. */
export const useIsScreenReaderOn = (): boolean => false;

/**
 * Whether a screen reader is known to be off, so that sound doesn't talk over it. False until the phone has answered.
 */
export const isScreenReaderOff = (): boolean => true;

export const onScreenReaderChange = (_listener: () => void) => (): void => {};
