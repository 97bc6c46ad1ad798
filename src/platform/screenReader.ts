import { element } from './browser/sheet';

const UNSEEN = 'position: absolute; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%)';

let region: HTMLElement | undefined;

/** Tells people who hear the screen what others see happen. For words that are on the screen there are live regions. */
export function announce(text: string): void {
  if (!region) {
    region = element('div', { role: 'status' });
    region.style.cssText = UNSEEN;
    document.body.append(region);
  }
  // The same words are news only as another element.
  region.replaceChildren(element('p', { textContent: text }));
}

export const announceNext = announce;

/** Whether the phone reads the screen to somebody. No browser tells. */
export const useIsScreenReaderOn = (): boolean => false;

/** Whether nobody would be talked over. Not before the phone has said so. */
export const isScreenReaderOff = (): boolean => true;

export const onScreenReaderChange = (_listener: () => void) => (): void => {};
