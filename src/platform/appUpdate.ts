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

/** Lets the store load a newer version, if it has one, while the app stays usable. Android only. */
export async function loadUpdate(): Promise<void> {
  if (due) times += 1;
}
