import type { DeviceControls } from './device';
import { createHtmlElement } from './sheet';

const ICONS = {
  back: 'M15 5l-7 7 7 7',
  home: 'M12 5a7 7 0 100 14 7 7 0 000-14z',
  offline:
    'M3 3l18 18M5 12.5a10 10 0 014.5-2.5M2 8.8a15 15 0 014-2.5M22 8.8A15 15 0 0011 5M19 12.5a10 10 0 00-2.5-1.7M8.5 16a5 5 0 017 0M12 19.5v0',
  link: 'M10 14a4 4 0 006 .4l3-3a4 4 0 00-5.7-5.7L12 7M14 10a4 4 0 00-6-.4l-3 3a4 4 0 005.7 5.7L12 17',
  push: 'M6 9a6 6 0 0112 0c0 6 2 7 2 7H4s2-1 2-7M10 20a2 2 0 004 0',
};

/** Creates the controls beside the phone, such as the back key. */
export function createControlBar(getDevice: () => DeviceControls) {
  const offlineButton = createButton('offline', 'Offline', () =>
    getDevice().network.set(getDevice().network.type() === 'none' ? 'wifi' : 'none'),
  );
  const toggleHomeScreen = () =>
    getDevice().app.state() === 'active' ? getDevice().app.toBackground() : getDevice().app.toForeground();

  const linkInput = createHtmlElement('input', {
    value: 'strimzo://plans/',
    ariaLabel: 'Link',
    spellcheck: false,
  });
  const form = createHtmlElement('form', {
    onsubmit: (event) => {
      event.preventDefault();
      getDevice().links.open(linkInput.value);
    },
  });
  const openButton = createButton('link', 'Open link');
  openButton.type = 'submit';
  form.append(
    linkInput,
    openButton,
    createButton('push', 'Open from notification', () => getDevice().push.click(linkInput.value)),
  );

  const bar = createHtmlElement('nav', { className: 'bar', ariaLabel: 'Phone' });
  bar.append(
    createHtmlElement('h1', { textContent: 'Strimzo' }),
    createButton('back', 'Back', () => getDevice().backKey.press()),
    createButton('home', 'Home screen', toggleHomeScreen),
    offlineButton,
    form,
  );
  const updateOfflineButton = (isOffline: boolean) => {
    offlineButton.ariaPressed = String(isOffline);
  };
  return { bar, updateOfflineButton };
}

function createButton(
  icon: keyof typeof ICONS,
  text: string,
  onclick: (() => void) | null = null,
): HTMLButtonElement {
  const button = createHtmlElement('button', { type: 'button', onclick });
  button.innerHTML = `<svg viewBox="0 0 24 24" aria-hidden="true"><path d="${ICONS[icon]}"/></svg>`;
  button.append(text);
  return button;
}
