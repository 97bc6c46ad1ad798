import * as StoreReview from 'expo-store-review';

export const isAvailable = (): Promise<boolean> => StoreReview.isAvailableAsync().catch(() => false);
export const request = (): Promise<void> => StoreReview.requestReview().catch(() => undefined);
