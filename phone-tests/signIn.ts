import { SampleServer } from '../e2e/app';
import { setUserPlan, createSignedInStorage } from '../e2e/signIn';
import type { Device } from './native/device';

/** Saves a signed-in user's data on the phone, as the app does. Call it before `startApp`. */
export function signIn(device: Device, { hasPlan = false } = {}): void {
  const { root, ...secrets } = createSignedInStorage({ hasPlan });
  device.storage.set('root', root);
  Object.entries(secrets).forEach(([key, text]) => device.secureStorage.set(key, text));
}

/** Signs in a user whose plan on the sample server includes all partners. */
export async function signInAsSubscriber(device: Device): Promise<void> {
  signIn(device, { hasPlan: true });
  await setUserPlan(new SampleServer(device.serverUrl), { plan: 'strimzo_max' });
}
