import { device } from './browser/device';
import { fiveStars } from './browser/fiveStars';
import { showSystemDialog } from './browser/systemDialog';

declare module './browser/device' {
  interface DeviceControls {
    storeReview: { setAvailable(available: boolean): void };
  }
}

let available = true;
device.add('storeReview', {
  setAvailable: (answer) => {
    available = answer;
  },
});

export const isAvailable = async (): Promise<boolean> => available;

/** Asks for a rating inside the app. The store doesn't report what the user did. */
export async function request(): Promise<void> {
  await showSystemDialog({
    title: 'Rate Strimzo',
    body: fiveStars(),
    buttons: ['Not now', 'Submit'],
    cancelable: true,
  });
}
