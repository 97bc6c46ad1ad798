import { expect, test, vi } from 'vitest';
import { share } from './share.native';

const sheet = vi.hoisted(() => ({ open: vi.fn() }));
vi.mock('react-native-share', () => ({ default: sheet }));

test.each([
  ['the user chooses an app', async () => ({ success: true }), true],
  ['the user closes the sheet', async () => ({ success: false, dismissedAction: true }), false],
  [
    'the SDK rejects because the user closes the sheet',
    () => Promise.reject(new Error('User did not share')),
    false,
  ],
])('returns whether the user has shared the text: $2 when %s', async (_case, openSheet, isShared) => {
  sheet.open.mockImplementation(openSheet);
  expect(await share({ message: 'Look' })).toBe(isShared);
});
