import { createListenerList } from '@/utils/listenerList';
import { device } from './browser/device';
import { showNotification } from './browser/notification';

declare module './browser/device' {
  interface DeviceControls {
    /** Simulates an incoming text message. The phone shows a notification, and the app can read the message. */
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

/** Passes text messages with a code for this app to the listener. Returns a function that stops this. Android only. */
export const start = messages.add;
