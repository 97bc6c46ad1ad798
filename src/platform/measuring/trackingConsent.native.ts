import * as Tracking from 'expo-tracking-transparency';
import type * as Browser from './trackingConsent';
import { orElse } from '../quietly';

const statusOf = ({ status: answer }: Tracking.PermissionResponse): Browser.TrackingStatus => {
  if (!Tracking.isAvailable()) return 'unavailable';
  if (answer === Tracking.PermissionStatus.UNDETERMINED) return 'not-determined';
  return answer === Tracking.PermissionStatus.GRANTED ? 'authorized' : 'denied';
};

export const status: typeof Browser.status = () =>
  orElse(async () => statusOf(await Tracking.getTrackingPermissionsAsync()), 'not-determined');
export const request: typeof Browser.request = () =>
  orElse(async () => statusOf(await Tracking.requestTrackingPermissionsAsync()), 'not-determined');
