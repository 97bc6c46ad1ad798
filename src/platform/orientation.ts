import { deviceControls, notifyPhoneFrame } from './browser/device';

type Orientation = 'portrait' | 'landscape';

declare module './browser/device' {
  interface DeviceControls {
    /** Null before the app first locks the orientation. */
    orientation: { locked(): Orientation | null };
  }
}

let lockedOrientation: Orientation | null = null;
deviceControls.add('orientation', { locked: () => lockedOrientation });

function lock(orientation: Orientation): void {
  lockedOrientation = orientation;
  notifyPhoneFrame();
}

export const lockPortrait = (): void => lock('portrait');
export const lockLandscape = (): void => lock('landscape');
