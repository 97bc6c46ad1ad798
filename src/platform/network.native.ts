import NetInfo, { type NetInfoState } from '@react-native-community/netinfo';
import { createListenerList } from '@/utils/listenerList';
import type { Connection } from './network';
import { withFallback, callSdk } from './sdkErrors';

const CONNECTIONS: Partial<Record<NetInfoState['type'], Connection>> = {
  none: 'none',
  cellular: 'cellular',
  unknown: 'unknown',
};
// The app treats all other connections, such as Ethernet, like Wi-Fi.
const toConnection = ({ type }: NetInfoState): Connection => CONNECTIONS[type] ?? 'wifi';

let lastConnection: Connection = 'unknown';
const changeListeners = createListenerList<[Connection]>();

// NetInfo also reports changes that don't matter to the app. Without this filter, each would wake code that waits for a
// connection.
callSdk(() =>
  NetInfo.addEventListener((state) => {
    const newConnection = toConnection(state);
    if (newConnection === lastConnection) return;
    lastConnection = newConnection;
    changeListeners.notify(newConnection);
  }),
);

/** Returns "unknown" until the phone has reported its connection. */
export const getConnection = (): Connection => lastConnection;

export const refreshConnection = async (): Promise<Connection> =>
  (await withFallback(async () => toConnection(await NetInfo.refresh()), undefined)) ?? lastConnection;

export const onConnectionChange = changeListeners.add;
