import { expect, test, vi } from 'vitest';
import { isDue } from './appUpdate.native';

const store = vi.hoisted(() => ({ checkForUpdate: vi.fn() }));
vi.mock('expo-in-app-updates', () => store);

test.each([
  ['has no newer version', { updateAvailable: false }, false],
  ['can load it beside the app', { updateAvailable: true, flexibleAllowed: true }, true],
  ['would have to cover the app', { updateAvailable: true, flexibleAllowed: false }, false],
  ['is loading it already', { updateAvailable: true, updateInProgress: true }, false],
])('when the store %s', async (_what, answer, due) => {
  store.checkForUpdate.mockResolvedValueOnce(answer);
  expect(await isDue('1.0')).toBe(due);
});
