import { SampleServer } from '../e2e/app';
import { setUserPlan, createSignedInStorage } from '../e2e/signIn';
import type { Device } from './native/device';

/** Stores on the phone what the app keeps of a signed-in user. */
export function signIn(device: Device, { hasPlan = false } = {}): void {
  const { root, ...secrets } = createSignedInStorage({ hasPlan });
  device.storage.set('root', root);
  Object.entries(secrets).forEach(([key, text]) => device.vault.set(key, text));
}

/** The same for a subscriber whose plan includes every partner. */
export async function subscribe(device: Device): Promise<void> {
  signIn(device, { hasPlan: true });
  await setUserPlan(new SampleServer(device.server), { plan: 'strimzo_max' });
}
