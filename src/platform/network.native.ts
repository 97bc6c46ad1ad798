import NetInfo, { type NetInfoState } from '@react-native-community/netinfo';
import { createListenerList } from '@/utils/listenerList';
import type { Connection } from './network';
import { withFallback, ignoreErrors } from './sdkErrors';

const TYPES: Partial<Record<NetInfoState['type'], Connection>> = {
  none: 'none',
  cellular: 'cellular',
  unknown: 'unknown',
};
// The app treats all other connections, such as Ethernet, like Wi-Fi.
const connectionOf = ({ type }: NetInfoState): Connection => TYPES[type] ?? 'wifi';

let latest: Connection = 'unknown';
const changes = createListenerList<[Connection]>();

// NetInfo also reports changes that don't matter to the app, and calls every new listener at once. Without this filter,
// retries that wait for a connection wouldn't wait.
ignoreErrors(() =>
  NetInfo.addEventListener((state) => {
    const next = connectionOf(state);
    if (next === latest) return;
    latest = next;
    changes.notify(next);
  }),
);

export const connection = (): Connection => latest;

export const readConnection = async (): Promise<Connection> =>
  (await withFallback(async () => connectionOf(await NetInfo.refresh()), undefined)) ?? latest;

export const onConnectionChange = changes.add;
