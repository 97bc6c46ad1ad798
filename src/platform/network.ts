import { listenerList } from '@/utils/listenerList';
import { atLaunch, device, tellFrame } from './browser/device';
import { failRequestsWhile } from './browser/offlineRequests';

export type Connection = 'wifi' | 'cellular' | 'none' | 'unknown';

declare module './browser/device' {
  interface DeviceControls {
    /** With "none" every request of the app fails. `?network=none` starts that way. */
    network: { type(): Connection; set(type: Connection): void };
  }
}

const changes = listenerList<[Connection]>();
const launchType = atLaunch('network');
let chosen: Connection =
  launchType === 'none' || launchType === 'cellular' || launchType === 'unknown' ? launchType : 'wifi';

/**
 * The latest reading; "unknown" until the phone has given one. In a browser, the phone loses its connection too when the
 * computer around it does.
 */
export const connection = (): Connection => (navigator.onLine ? chosen : 'none');
function report(): void {
  changes.tell(connection());
  tellFrame();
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
