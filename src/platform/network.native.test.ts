import { expect, test, vi } from 'vitest';
import type { NetInfoChangeHandler } from '@react-native-community/netinfo';
import { onConnectionChange } from './network.native';

const phone = vi.hoisted(() => ({ state: { type: 'wifi', isConnected: true }, emitState: () => {} }));
vi.mock('@react-native-community/netinfo', () => ({
  NetInfoStateType: { none: 'none', cellular: 'cellular', unknown: 'unknown' },
  default: {
    addEventListener(listener: NetInfoChangeHandler) {
      phone.emitState = () => listener(phone.state as Parameters<NetInfoChangeHandler>[0]);
      phone.emitState();
    },
  },
}));

test('only calls listeners when the connection type changes', () => {
  const listener = vi.fn();
  const unsubscribe = onConnectionChange(listener);
  phone.emitState();
  expect(listener).not.toHaveBeenCalled();

  phone.state = { type: 'none', isConnected: false };
  phone.emitState();
  phone.emitState();
  expect(listener).toHaveBeenCalledExactlyOnceWith('none');

  unsubscribe();
  phone.state = { type: 'ethernet', isConnected: true };
  phone.emitState();
  expect(listener).toHaveBeenCalledOnce();
});
