import { deviceControls } from './browser/device';
import { createStarRating } from './browser/starRating';
import { showSystemDialog } from './browser/systemDialog';

declare module './browser/device' {
  interface DeviceControls {
    storeReview: { setAvailable(available: boolean): void };
  }
}

let isReviewAvailable = true;
deviceControls.add('storeReview', {
  setAvailable: (newValue) => {
    isReviewAvailable = newValue;
  },
});

export const isAvailable = async (): Promise<boolean> => isReviewAvailable;

/** Asks the user to rate the app. The store doesn't report whether they do. */
export async function request(): Promise<void> {
  await showSystemDialog({
    title: 'Rate Strimzo',
    body: createStarRating(),
    buttons: ['Not now', 'Submit'],
    cancelable: true,
  });
}
