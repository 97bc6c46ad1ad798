import { element } from './browser/sheet';

const STYLES = `position: fixed; inset: 0; z-index: 9999; display: grid; place-items: center; background: #100721;
  color: #fff; font: 800 32px Montserrat-ExtraBold, Montserrat, system-ui, sans-serif; transition: opacity .2s`;

let screen: HTMLElement | undefined;
let isOver = false;

/** The picture that covers the app until it has something to show. Both calls may come any number of times. */
export const launchScreen = {
  hold(): void {
    if (screen || isOver) return;
    screen = element('div', { textContent: 'Strimzo', ariaLabel: 'Strimzo is starting' });
    screen.style.cssText = STYLES;
    document.body.append(screen);
  },
  hide(): void {
    isOver = true;
    screen?.remove();
    screen = undefined;
  },
};
