import { expect, test, vi } from 'vitest';
import { setTrackingAllowed } from './whenTrackingAllowed';
import * as moEngage from './moEngage.native';

vi.mock('../platformName', () => ({ platformName: () => 'ios' }));
const sdk = vi.hoisted(() => {
  const calls: string[] = [];
  const recordCall = (call: string) => () => void calls.push(call);
  return {
    calls,
    setEventListener: vi.fn(),
    initialize: recordCall('initialize'),
    disableDataTracking: recordCall('disableDataTracking'),
    enableDataTracking: recordCall('enableDataTracking'),
    trackEvent: (name: string) => calls.push(name),
    setUserFirstName: recordCall('setUserFirstName'),
  };
});
vi.mock('react-native-moengage', () => ({
  default: sdk,
  MoEProperties: class {
    addAttribute() {}
  },
}));

test("doesn't track the user until they allow it", () => {
  moEngage.trackEvent('open', []);
  moEngage.setUserFirstName('Asha');
  expect(sdk.calls).toEqual([]);

  moEngage.initialize();
  expect(sdk.calls).toEqual(['initialize', 'disableDataTracking']);

  moEngage.setDataTracking(true);
  setTrackingAllowed(true);
  expect(sdk.calls.slice(2)).toEqual(['enableDataTracking', 'open', 'setUserFirstName']);
});

test('reports the push notification that launched the app, even if the listener is set later', () => {
  moEngage.initialize();
  const [event, emitEvent] = sdk.setEventListener.mock.calls[0];
  const payload = { app_extra: { moe_deeplink: 'strimzo://premium' } };
  emitEvent({ data: { payload, isDefaultAction: true }, platform: 'iOS' });
  const listener = vi.fn();
  moEngage.setPushClickListener(listener);
  expect([event, listener.mock.calls[0][0]]).toEqual(['pushClicked', { payload }]);
});
