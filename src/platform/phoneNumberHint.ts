import { device } from './browser/device';

declare module './browser/device' {
  interface DeviceControls {
    /** The number that the person picks when the app asks for one; null closes the question. */
    phoneNumber: { set(number: string | null): void };
  }
}

let picked: string | null = null;
device.add('phoneNumber', {
  set: (number) => {
    picked = number;
  },
});

/** Lets the person pick one of the phone's own numbers. Rejects when they pick none. Android only. */
export async function ask(): Promise<string> {
  if (picked === null) throw new Error('No phone number was picked');
  return picked;
}
