import { askPermission, permissionState } from '../browser/permissionPrompt';
import { platformName } from '../platformName';

export type TrackingStatus = 'authorized' | 'denied' | 'not-determined' | 'unavailable';

const STATUS = { granted: 'authorized', denied: 'denied', ask: 'not-determined' } as const;

/** Whether the user lets the app track them across other apps. Only iOS asks. */
export const status = async (): Promise<TrackingStatus> =>
  platformName() === 'ios' ? STATUS[permissionState('tracking')] : 'unavailable';

export async function request(): Promise<TrackingStatus> {
  if (platformName() !== 'ios') return 'unavailable';
  return STATUS[
    await askPermission(
      'tracking',
      'Allow “Strimzo” to track your activity across other companies’ apps and websites?',
    )
  ];
}
