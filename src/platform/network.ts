import { createListenerList } from '@/utils/listenerList';
import { getLaunchParam, deviceControls, notifyPhoneFrame } from './browser/device';
import { failRequestsWhile } from './browser/offlineRequests';

export type Connection = 'wifi' | 'cellular' | 'none' | 'unknown';

declare module './browser/device' {
  interface DeviceControls {
    /** With "none", all the app's requests fail. `?network=none` starts the app offline. */
    network: { type(): Connection; set(type: Connection): void };
  }
}

const changeListeners = createListenerList<[Connection]>();
const connectionParam = getLaunchParam('network');
let simulatedConnection: Connection =
  connectionParam === 'none' || connectionParam === 'cellular' || connectionParam === 'unknown'
    ? connectionParam
    : 'wifi';

/** Returns the current connection. The simulated phone is also offline while the computer is. */
export const getConnection = (): Connection => (navigator.onLine ? simulatedConnection : 'none');
function notifyListeners(): void {
  changeListeners.notify(getConnection());
  notifyPhoneFrame();
}

deviceControls.add('network', {
  type: getConnection,
  set(type) {
    simulatedConnection = type;
    notifyListeners();
  },
});
window.addEventListener('online', notifyListeners);
window.addEventListener('offline', notifyListeners);
failRequestsWhile(() => simulatedConnection === 'none');

/** Asks the phone for its connection, instead of relying on the last change that it has reported. */
export const refreshConnection = async (): Promise<Connection> => getConnection();

export const onConnectionChange = changeListeners.add;
