import NetInfo, { NetInfoStateType, type NetInfoState } from '@react-native-community/netinfo';
import type { Connection, ConnectionType } from './network';

const TYPES: Partial<Record<NetInfoStateType, ConnectionType>> = {
  [NetInfoStateType.none]: 'none',
  [NetInfoStateType.cellular]: 'cellular',
  [NetInfoStateType.unknown]: 'unknown',
};
// Every other way into the network, such as a cable, is as good as wifi to the app.
const connectionOf = ({ type, isConnected }: NetInfoState): Connection => ({
  type: TYPES[type] ?? 'wifi',
  isConnected: isConnected ?? false,
});

let latest: Connection = { type: 'unknown', isConnected: false };
NetInfo.addEventListener((state) => {
  latest = connectionOf(state);
});

export const connection = (): Connection => latest;

export const readConnection = (): Promise<Connection> => NetInfo.refresh().then(connectionOf, () => latest);

export const onConnectionChange = (listener: (connection: Connection) => void): (() => void) =>
  NetInfo.addEventListener((state) => listener(connectionOf(state)));
