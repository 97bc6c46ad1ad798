import * as Tracking from 'expo-tracking-transparency';
import { platformName } from '../platformName';
import { withFallback } from '../sdkErrors';
import type * as BrowserVersion from './trackingConsent';

const CONSENTS = { granted: 'authorized', denied: 'denied', undetermined: 'not-determined' } as const;

async function getConsentFrom(
  getPermission: () => Promise<Tracking.PermissionResponse>,
): Promise<BrowserVersion.TrackingConsent> {
  // The SDK returns "granted" on Android, which has no such permission.
  if (platformName() !== 'ios') return 'unavailable';
  return withFallback(async () => CONSENTS[(await getPermission()).status], 'not-determined');
}

export const getTrackingConsent: typeof BrowserVersion.getTrackingConsent = () =>
  getConsentFrom(() => Tracking.getTrackingPermissionsAsync());
export const requestTrackingConsent: typeof BrowserVersion.requestTrackingConsent = () =>
  getConsentFrom(() => Tracking.requestTrackingPermissionsAsync());
