import { expect, test, vi } from 'vitest';
import { share } from './share.native';

const sheet = vi.hoisted(() => ({ open: vi.fn() }));
vi.mock('react-native-share', () => ({ default: sheet }));

test.each([
  ['an app is chosen', async () => ({ success: true }), true],
  ['the sheet is closed', async () => ({ success: false, dismissedAction: true }), false],
  ['the SDK takes the closing for a failure', () => Promise.reject(new Error('User did not share')), false],
])('whether something was shared when %s', async (_when, answer, isShared) => {
  sheet.open.mockImplementation(answer);
  expect(await share({ message: 'Look' })).toBe(isShared);
});
