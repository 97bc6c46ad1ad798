import * as StoreReview from 'expo-store-review';
import { orElse } from './quietly';

export const isAvailable = (): Promise<boolean> => orElse(() => StoreReview.isAvailableAsync(), false);
export const request = (): Promise<void> => orElse(() => StoreReview.requestReview(), undefined);
