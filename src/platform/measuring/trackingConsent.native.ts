import * as Tracking from 'expo-tracking-transparency';
import type * as Browser from './trackingConsent';

const statusOf = ({ status: answer }: Tracking.PermissionResponse): Browser.TrackingStatus => {
  if (!Tracking.isAvailable()) return 'unavailable';
  if (answer === Tracking.PermissionStatus.UNDETERMINED) return 'not-determined';
  return answer === Tracking.PermissionStatus.GRANTED ? 'authorized' : 'denied';
};
const unknown = (): Browser.TrackingStatus => 'not-determined';

export const status: typeof Browser.status = () =>
  Tracking.getTrackingPermissionsAsync().then(statusOf, unknown);
export const request: typeof Browser.request = () =>
  Tracking.requestTrackingPermissionsAsync().then(statusOf, unknown);
