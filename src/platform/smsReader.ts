import { device } from './browser/device';
import { showNotification } from './browser/notification';

declare module './browser/device' {
  interface DeviceControls {
    /** A text message arrives: the phone shows it, and the app reads it if it is waiting for one. */
    sms: { deliver(text: string): void };
  }
}

const listeners = new Set<(text: string) => void>();
device.add('sms', {
  deliver(text) {
    showNotification('Messages', text);
    [...listeners].forEach((listener) => listener(text));
  },
});

/** The mark by which the phone knows which messages are for this app; "" when it has none. */
export const hash = async (): Promise<string> => 'SampleHash1';

/** Reads messages that carry a code for this app. Returns the function that stops it. Android only. */
export function start(listener: (text: string) => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
