import { createListenerList } from '@/utils/listenerList';
import { getLaunchParam, device, notifyPhoneFrame } from './browser/device';
import { failRequestsWhile } from './browser/offlineRequests';

export type Connection = 'wifi' | 'cellular' | 'none' | 'unknown';

declare module './browser/device' {
  interface DeviceControls {
    /** With "none", all requests of the app fail. `?network=none` starts that way. */
    network: { type(): Connection; set(type: Connection): void };
  }
}

const changes = createListenerList<[Connection]>();
const launchType = getLaunchParam('network');
let chosen: Connection =
  launchType === 'none' || launchType === 'cellular' || launchType === 'unknown' ? launchType : 'wifi';

/**
 * The latest known connection, or "unknown" until the phone has reported one. In browsers, the phone is also offline
 * when the computer is.
 */
export const connection = (): Connection => (navigator.onLine ? chosen : 'none');
function report(): void {
  changes.notify(connection());
  notifyPhoneFrame();
}

device.add('network', {
  type: connection,
  set(type) {
    chosen = type;
    report();
  },
});
window.addEventListener('online', report);
window.addEventListener('offline', report);
failRequestsWhile(() => chosen === 'none');

export const readConnection = async (): Promise<Connection> => connection();

export const onConnectionChange = changes.add;
