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

// The phone loses its connection too when the computer around it does.
const read = (): Connection => (navigator.onLine ? chosen : 'none');
function report(): void {
  changes.tell(read());
  tellFrame();
}

device.add('network', {
  type: read,
  set(type) {
    chosen = type;
    report();
  },
});
window.addEventListener('online', report);
window.addEventListener('offline', report);
failRequestsWhile(() => chosen === 'none');

/** The latest reading; "unknown" until the phone has given one. */
export const connection = (): Connection => read();

export const readConnection = async (): Promise<Connection> => read();

export const onConnectionChange = changes.add;
