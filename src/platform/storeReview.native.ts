import * as StoreReview from 'expo-store-review';
import { withFallback } from './sdkErrors';

export const isAvailable = (): Promise<boolean> => withFallback(() => StoreReview.isAvailableAsync(), false);
export const request = (): Promise<void> => withFallback(() => StoreReview.requestReview(), undefined);
