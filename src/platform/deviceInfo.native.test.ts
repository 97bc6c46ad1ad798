import { expect, test, vi } from 'vitest';

vi.mock('./platformName', () => ({ platformName: () => 'ios' }));
vi.mock('expo-application', () => ({}));
vi.mock('expo-device', () => ({ DeviceType: {} }));
const uuids = vi.hoisted(() => ({ count: 0 }));
vi.mock('expo-crypto', () => ({ randomUUID: () => `new-${(uuids.count += 1)}` }));
const keychain = vi.hoisted(() => ({ entries: new Map<string, string>(), isLocked: false }));
vi.mock('expo-secure-store', () => {
  const getEntryKey = (key: string, { keychainService = 'app' } = {}) => {
    if (keychain.isLocked) throw new Error('User interaction is not allowed.');
    return `${keychainService}:${key}`;
  };
  return {
    AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY: 3,
    getItem: (key: string, options?: object) => keychain.entries.get(getEntryKey(key, options)) ?? null,
    setItem: (key: string, text: string, options?: object) =>
      void keychain.entries.set(getEntryKey(key, options), text),
  };
});

async function restartAndReadId() {
  vi.resetModules();
  return (await import('./deviceInfo.native')).deviceInfo.uniqueId();
}

test("keeps an iPhone's ID, even if the app couldn't read it during one launch", async () => {
  const id = await restartAndReadId();
  keychain.isLocked = true;
  expect(await restartAndReadId()).not.toBe(id);
  keychain.isLocked = false;
  expect(await restartAndReadId()).toBe(id);
});

test('keeps the device ID that an older release saved', async () => {
  keychain.entries = new Map([['app:phoneId', 'older']]);
  expect([await restartAndReadId(), await restartAndReadId()]).toEqual(['older', 'older']);
});
