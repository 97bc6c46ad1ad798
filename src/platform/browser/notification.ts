import { deviceControls } from './device';
import { createHtmlElement, mountOverApp } from './sheet';

declare module './device' {
  interface DeviceControls {
    /** Shows a notification from another app, such as a new email. */
    notifications: { show(sender: string, text: string): void };
  }
}

const STYLES = `
.phone-notification { position: fixed; inset: calc(var(--phone-status, 0px) + 8px) 12px auto; z-index: 10002; padding: 12px 16px;
  border-radius: 20px; background: #2b2930; color: #cac4d0; font: 400 14px/20px Roboto, 'IBMPlexSans-Regular', system-ui, sans-serif;
  box-shadow: 0 8px 30px rgba(0, 0, 0, .5); pointer-events: none; animation: phone-notification-in .25s ease-out; }
.phone-notification b { display: block; color: #e6e0e9; font-weight: 500; }
@keyframes phone-notification-in { from { transform: translateY(-80px); opacity: 0; } }`;

const NOTIFICATION_DURATION = 8000;

export function showNotification(sender: string, text: string): void {
  const notification = createHtmlElement('div', { className: 'phone-notification', role: 'status' });
  notification.append(
    createHtmlElement('style', { textContent: STYLES }),
    createHtmlElement('b', { textContent: sender }),
    text,
  );
  mountOverApp(notification);
  setTimeout(() => notification.remove(), NOTIFICATION_DURATION);
}

deviceControls.add('notifications', { show: showNotification });
