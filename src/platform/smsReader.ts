import { createListenerList } from '@/utils/listenerList';
import { device } from './browser/device';
import { showNotification } from './browser/notification';

declare module './browser/device' {
  interface DeviceControls {
    /** Simulates an incoming text message. The phone shows it, and the app reads it if it's waiting for one. */
    sms: { deliver(text: string): void };
  }
}

const messages = createListenerList<[text: string]>();
device.add('sms', {
  deliver(text) {
    showNotification('Messages', text);
    messages.notify(text);
  },
});

/** Reads messages that carry a code for this app. Returns the function that stops it. Android only. */
export const start = messages.add;
