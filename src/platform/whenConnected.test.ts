import { expect, test, vi } from 'vitest';
import { requestWhenConnected } from './whenConnected';

const phone = vi.hoisted(() => ({ type: 'wifi', listeners: new Set<() => void>() }));
vi.mock('./network', () => ({
  connection: () => ({ type: phone.type }),
  onConnectionChange(listener: () => void) {
    phone.listeners.add(listener);
    return () => void phone.listeners.delete(listener);
  },
}));

function connect(type: string) {
  phone.type = type;
  phone.listeners.forEach((listener) => listener());
}
const answersArrive = () => new Promise((resolve) => setTimeout(resolve));

test('a request that the connection has cut off is sent again, as long as it is wanted', async () => {
  const request = vi.fn(() => Promise.reject(new Error('no answer')));
  const callOff = requestWhenConnected(request);
  connect('none');
  await answersArrive();
  connect('wifi');
  await answersArrive();
  expect(request).toHaveBeenCalledTimes(2);

  // The server refused the second one, which no connection changes.
  connect('none');
  connect('wifi');
  expect(request).toHaveBeenCalledTimes(2);

  callOff();
  requestWhenConnected(request)();
  connect('none');
  await answersArrive();
  connect('wifi');
  expect(request).toHaveBeenCalledTimes(3);
});
