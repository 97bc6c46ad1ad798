import { requestPermission, getPermissionState } from '../browser/permissionPrompt';
import { platformName } from '../platformName';

export type TrackingConsent = 'authorized' | 'denied' | 'not-determined' | 'unavailable';

const CONSENTS = { granted: 'authorized', denied: 'denied', ask: 'not-determined' } as const;

/** Returns the user's decision about tracking across other apps. Only iOS has this permission. */
export const getTrackingConsent = async (): Promise<TrackingConsent> =>
  platformName() === 'ios' ? CONSENTS[getPermissionState('tracking')] : 'unavailable';

export async function requestTrackingConsent(): Promise<TrackingConsent> {
  if (platformName() !== 'ios') return 'unavailable';
  return CONSENTS[
    await requestPermission(
      'tracking',
      'Allow “Strimzo” to track your activity across other companies’ apps and websites?',
    )
  ];
}
