import { createListenerList } from '@/utils/listenerList';
import { deviceControls } from './browser/device';
import { showNotification } from './browser/notification';

declare module './browser/device' {
  interface DeviceControls {
    /** Simulates an incoming text message. The phone shows a notification, and the app can read the message. */
    sms: { deliver(text: string): void };
  }
}

const messageListeners = createListenerList<[text: string]>();
deviceControls.add('sms', {
  deliver(text) {
    showNotification('Messages', text);
    messageListeners.notify(text);
  },
});

/** Passes text messages with a code for this app to the listener. Returns a function to unsubscribe. Android only. */
export const start = messageListeners.add;
