import { device } from './browser/device';

declare module './browser/device' {
  interface DeviceControls {
    appUpdate: { setDue(isDue: boolean): void; /** How many updates the app has started. */ times(): number };
  }
}

let due = false;
let times = 0;
device.add('appUpdate', {
  setDue: (answer) => {
    due = answer;
  },
  times: () => times,
});

/** Whether the store has a newer version than the installed one. Android only. */
export const isDue = async (_installedVersion: string): Promise<boolean> => due;

/** Lets the store load the new version while the app stays usable. */
export async function startFlexible(): Promise<void> {
  times += 1;
}
