import { expect, test, vi } from 'vitest';
import { offerUpdate } from './appUpdate.native';

const store = vi.hoisted(() => ({ checkForUpdate: vi.fn(), startUpdate: vi.fn() }));
vi.mock('expo-in-app-updates', () => store);

test.each([
  ["doesn't start an update if there is no newer version", { updateAvailable: false }, false],
  [
    'starts an update that can download in the background',
    { updateAvailable: true, flexibleAllowed: true },
    true,
  ],
  [
    "doesn't start an update that would block the app",
    { updateAvailable: true, flexibleAllowed: false },
    false,
  ],
  [
    "doesn't start an update that is already in progress",
    { updateAvailable: true, updateInProgress: true },
    false,
  ],
])('%s', async (_case, updateInfo, shouldStart) => {
  store.checkForUpdate.mockResolvedValueOnce(updateInfo);
  store.startUpdate.mockClear();
  await offerUpdate();
  expect(store.startUpdate).toHaveBeenCalledTimes(shouldStart ? 1 : 0);
});
