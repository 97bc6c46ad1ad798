import { SampleServer } from '../e2e/app';
import { holdPlan, keptSignIn } from '../e2e/signIn';
import type { Device } from './native/device';

/** Leaves on the phone what it keeps of somebody who has signed in. */
export function signIn(device: Device, { hasPlan = false } = {}): void {
  const { root, ...secrets } = keptSignIn({ hasPlan });
  device.storage.set('root', root);
  Object.entries(secrets).forEach(([key, text]) => device.vault.set(key, text));
}

/** The same for somebody whose plan opens every partner. */
export async function subscribe(device: Device): Promise<void> {
  signIn(device, { hasPlan: true });
  await holdPlan(new SampleServer(device.server), { plan: 'strimzo_max' });
}
