import { currentAppState, toBackground } from './browser/foreground';
import { device } from './browser/device';
import { passBackKeyToSheet } from './browser/sheet';

declare module './browser/device' {
  interface DeviceControls {
    backKey: { press(): void; /** How often the app was left. */ timesLeft(): number };
  }
}

let handlers: (() => boolean)[] = [];
let timesLeft = 0;

/** Handles the phone's back key. The newest handler runs first. Returning true stops the others. */
export function onBackKey(handler: () => boolean): () => void {
  const entry = () => handler();
  handlers = [entry, ...handlers];
  return () => {
    handlers = handlers.filter((other) => other !== entry);
  };
}

export function leaveApp(): void {
  timesLeft += 1;
  toBackground();
}

function press(): void {
  if (passBackKeyToSheet() || currentAppState() === 'background') return;
  if (document.querySelector('[role="dialog"][aria-modal="true"]')) {
    // An open modal gets the key instead of the screens. In the browser it listens to Escape.
    document.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape', bubbles: true }));
  } else if (!handlers.some((handler) => handler())) {
    leaveApp();
  }
}

device.add('backKey', { press, timesLeft: () => timesLeft });
