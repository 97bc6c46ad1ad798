import NetInfo, { type NetInfoState } from '@react-native-community/netinfo';
import { listenerList } from '@/utils/listenerList';
import type { Connection } from './network';
import { orElse, quietly } from './quietly';

const TYPES: Partial<Record<NetInfoState['type'], Connection>> = {
  none: 'none',
  cellular: 'cellular',
  unknown: 'unknown',
};
// Every other way into the network, such as a cable, is as good as wifi to the app.
const connectionOf = ({ type }: NetInfoState): Connection => TYPES[type] ?? 'wifi';

let latest: Connection = 'unknown';
const changes = listenerList<[Connection]>();

// It also calls when nothing has changed that the app follows, and every new listener at once. Whoever waits for the
// connection after a failure would not wait.
quietly(() =>
  NetInfo.addEventListener((state) => {
    const next = connectionOf(state);
    if (next === latest) return;
    latest = next;
    changes.tell(next);
  }),
);

export const connection = (): Connection => latest;

export const readConnection = async (): Promise<Connection> =>
  (await orElse(async () => connectionOf(await NetInfo.refresh()), undefined)) ?? latest;

export const onConnectionChange = changes.add;
