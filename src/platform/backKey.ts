import { getAppState, moveToBackground } from './browser/foreground';
import { deviceControls } from './browser/device';
import { passBackKeyToSheet } from './browser/sheet';

declare module './browser/device' {
  interface DeviceControls {
    backKey: { press(): void; /** How many times `leaveApp` has been called. */ exitCount(): number };
  }
}

let handlers: (() => boolean)[] = [];
let exitCount = 0;

/** Adds a handler for the phone's back key. The newest one runs first. If it returns true, older ones don't run. */
export function onBackKey(handler: () => boolean): () => void {
  const registration = () => handler();
  handlers = [registration, ...handlers];
  return () => {
    handlers = handlers.filter((registered) => registered !== registration);
  };
}

export function leaveApp(): void {
  exitCount += 1;
  moveToBackground();
}

function pressBackKey(): void {
  if (passBackKeyToSheet() || getAppState() === 'background') return;
  if (document.querySelector('[role="dialog"][aria-modal="true"]')) {
    // An open modal handles the key instead of the screens. In browsers, modals close on Escape, so simulate that key.
    document.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape', bubbles: true }));
  } else if (!handlers.some((handler) => handler())) {
    leaveApp();
  }
}

deviceControls.add('backKey', { press: pressBackKey, exitCount: () => exitCount });
