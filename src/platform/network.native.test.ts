import { expect, test, vi } from 'vitest';
import type { NetInfoChangeHandler } from '@react-native-community/netinfo';
import { onConnectionChange } from './network.native';

const phone = vi.hoisted(() => ({ state: { type: 'wifi', isConnected: true }, tell: () => {} }));
vi.mock('@react-native-community/netinfo', () => ({
  NetInfoStateType: { none: 'none', cellular: 'cellular', unknown: 'unknown' },
  default: {
    addEventListener(listener: NetInfoChangeHandler) {
      phone.tell = () => listener(phone.state as Parameters<NetInfoChangeHandler>[0]);
      phone.tell();
    },
  },
}));

test('calls listeners for changes, but not for the connection at the start', () => {
  const listener = vi.fn();
  const stop = onConnectionChange(listener);
  phone.tell();
  expect(listener).not.toHaveBeenCalled();

  phone.state = { type: 'none', isConnected: false };
  phone.tell();
  phone.tell();
  expect(listener).toHaveBeenCalledExactlyOnceWith('none');

  stop();
  phone.state = { type: 'ethernet', isConnected: true };
  phone.tell();
  expect(listener).toHaveBeenCalledOnce();
});
