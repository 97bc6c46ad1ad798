import * as Tracking from 'expo-tracking-transparency';
import { platformName } from '../platformName';
import { withFallback } from '../sdkErrors';
import type * as Browser from './trackingConsent';

const STATUSES = { granted: 'authorized', denied: 'denied', undetermined: 'not-determined' } as const;

async function getStatus(
  fetchPermission: () => Promise<Tracking.PermissionResponse>,
): Promise<Browser.TrackingStatus> {
  // The SDK returns "granted" on Android, which has no such permission.
  if (platformName() !== 'ios') return 'unavailable';
  return withFallback(async () => STATUSES[(await fetchPermission()).status], 'not-determined');
}

export const status: typeof Browser.status = () => getStatus(() => Tracking.getTrackingPermissionsAsync());
export const request: typeof Browser.request = () =>
  getStatus(() => Tracking.requestTrackingPermissionsAsync());
