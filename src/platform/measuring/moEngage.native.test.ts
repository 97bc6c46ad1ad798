import { expect, test, vi } from 'vitest';
import { setTrackingAllowed } from './whenTrackingAllowed';
import * as moEngage from './moEngage.native';

vi.mock('../platformName', () => ({ platformName: () => 'ios' }));
const sdk = vi.hoisted(() => {
  const calls: string[] = [];
  const note = (call: string) => () => void calls.push(call);
  return {
    calls,
    setEventListener: vi.fn(),
    initialize: note('initialize'),
    disableDataTracking: note('disableDataTracking'),
    enableDataTracking: note('enableDataTracking'),
    trackEvent: (name: string) => calls.push(name),
    setUserFirstName: note('setUserFirstName'),
  };
});
vi.mock('react-native-moengage', () => ({
  default: sdk,
  MoEProperties: class {
    addAttribute() {}
  },
}));

test('only runs for push messages until the user agrees to tracking', () => {
  moEngage.trackEvent('open', []);
  moEngage.setUserFirstName('Asha');
  expect(sdk.calls).toEqual([]);

  moEngage.initialize();
  expect(sdk.calls).toEqual(['initialize', 'disableDataTracking']);

  // The push that started the app is reported at once, perhaps before anyone listens.
  const [event, tell] = sdk.setEventListener.mock.calls[0];
  const payload = { app_extra: { moe_deeplink: 'strimzo://premium' } };
  tell({ data: { payload, isDefaultAction: true }, platform: 'iOS' });
  const listener = vi.fn();
  moEngage.onPushClick(listener);
  expect([event, listener.mock.calls[0][0]]).toEqual(['pushClicked', { payload }]);

  moEngage.setDataTracking(true);
  setTrackingAllowed(true);
  expect(sdk.calls.slice(2)).toEqual(['enableDataTracking', 'open', 'setUserFirstName']);
});
