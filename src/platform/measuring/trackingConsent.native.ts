import * as Tracking from 'expo-tracking-transparency';
import { platformName } from '../platformName';
import { withFallback } from '../sdkErrors';
import type * as Browser from './trackingConsent';

const STATUS = { granted: 'authorized', denied: 'denied', undetermined: 'not-determined' } as const;

async function statusFrom(ask: () => Promise<Tracking.PermissionResponse>): Promise<Browser.TrackingStatus> {
  // The SDK returns "granted" on Android, which has no such permission.
  if (platformName() !== 'ios') return 'unavailable';
  return withFallback(async () => STATUS[(await ask()).status], 'not-determined');
}

export const status: typeof Browser.status = () => statusFrom(() => Tracking.getTrackingPermissionsAsync());
export const request: typeof Browser.request = () =>
  statusFrom(() => Tracking.requestTrackingPermissionsAsync());
