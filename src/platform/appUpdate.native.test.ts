import { expect, test, vi } from 'vitest';
import { downloadUpdate } from './appUpdate.native';

const store = vi.hoisted(() => ({ checkForUpdate: vi.fn(), startUpdate: vi.fn() }));
vi.mock('expo-in-app-updates', () => store);

test.each([
  ['has no newer version', { updateAvailable: false }, false],
  ['can load it beside the app', { updateAvailable: true, flexibleAllowed: true }, true],
  ['would have to cover the app', { updateAvailable: true, flexibleAllowed: false }, false],
  ['is loading it already', { updateAvailable: true, updateInProgress: true }, false],
])('whether to load an update when the store %s', async (_what, answer, loads) => {
  store.checkForUpdate.mockResolvedValueOnce(answer);
  store.startUpdate.mockClear();
  await downloadUpdate();
  expect(store.startUpdate).toHaveBeenCalledTimes(loads ? 1 : 0);
});
