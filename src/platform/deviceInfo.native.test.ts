import { expect, test, vi } from 'vitest';

vi.mock('./platformName', () => ({ platformName: () => 'ios' }));
vi.mock('expo-application', () => ({}));
vi.mock('expo-device', () => ({ DeviceType: {} }));
const fresh = vi.hoisted(() => ({ count: 0 }));
vi.mock('expo-crypto', () => ({ randomUUID: () => `fresh-${(fresh.count += 1)}` }));
const keychain = vi.hoisted(() => ({ texts: new Map<string, string>(), isLocked: false }));
vi.mock('expo-secure-store', () => {
  const place = (key: string, { keychainService = 'app' } = {}) => {
    if (keychain.isLocked) throw new Error('User interaction is not allowed.');
    return `${keychainService}:${key}`;
  };
  return {
    AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY: 3,
    getItem: (key: string, options?: object) => keychain.texts.get(place(key, options)) ?? null,
    setItem: (key: string, text: string, options?: object) =>
      void keychain.texts.set(place(key, options), text),
  };
});

async function phoneId() {
  vi.resetModules();
  return (await import('./deviceInfo.native')).deviceInfo.uniqueId();
}

test('an iPhone keeps its ID, even from an older release or after a start while it is locked', async () => {
  const id = await phoneId();
  keychain.isLocked = true;
  expect(await phoneId()).not.toBe(id);
  keychain.isLocked = false;
  expect(await phoneId()).toBe(id);

  keychain.texts = new Map([['app:phoneId', 'older']]);
  expect([await phoneId(), await phoneId()]).toEqual(['older', 'older']);
});
