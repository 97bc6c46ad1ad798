import { device } from './browser/device';
import { askInDialog } from './browser/systemDialog';

declare module './browser/device' {
  interface DeviceControls {
    storeReview: {
      setAvailable(available: boolean): void;
      /** How often the app asked for a review. */ times(): number;
    };
  }
}

let available = true;
let times = 0;
device.add('storeReview', {
  setAvailable: (answer) => {
    available = answer;
  },
  times: () => times,
});

export const isAvailable = async (): Promise<boolean> => available;

/** Asks for a rating inside the app. The store does not say what the person did. */
export async function request(): Promise<void> {
  times += 1;
  await askInDialog({
    title: 'Rate Strimzo',
    message: '☆ ☆ ☆ ☆ ☆',
    buttons: ['Not now', 'Submit'],
    cancelable: true,
  });
}
