import { device, notifyPhoneFrame } from './browser/device';

type Orientation = 'portrait' | 'landscape';

declare module './browser/device' {
  interface DeviceControls {
    /** The orientation that the app has locked, or null before the first lock. */
    orientation: { locked(): Orientation | null };
  }
}

let locked: Orientation | null = null;
device.add('orientation', { locked: () => locked });

function lock(next: Orientation): void {
  locked = next;
  notifyPhoneFrame();
}

export const lockPortrait = (): void => lock('portrait');
export const lockLandscape = (): void => lock('landscape');
