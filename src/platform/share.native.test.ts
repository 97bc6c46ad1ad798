import { expect, test, vi } from 'vitest';
import { share } from './share.native';

const sheet = vi.hoisted(() => ({ open: vi.fn() }));
vi.mock('react-native-share', () => ({ default: sheet }));

test.each([
  [true, 'the user chooses an app', async () => ({ success: true })],
  [false, 'the user closes the sheet', async () => ({ success: false, dismissedAction: true })],
  [
    false,
    'the SDK rejects because the user closes the sheet',
    () => Promise.reject(new Error('User did not share')),
  ],
])('returns %s when %s', async (isShared, _case, openSheet) => {
  sheet.open.mockImplementation(openSheet);
  expect(await share({ message: 'Look' })).toBe(isShared);
});
