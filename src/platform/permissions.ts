import { requestPermission } from './browser/permissionPrompt';

export type PermissionResult = 'granted' | 'denied';
/** Android may show this explanation before its permission prompt. */
type Rationale = { title: string; message: string; buttonNegative: string; buttonPositive: string };

/** Requests the permission to read sign-in codes from text messages. Android only. */
export const requestSmsPermission = (_rationale: Rationale): Promise<PermissionResult> =>
  requestPermission('sms', 'Allow Strimzo to send and view SMS messages?');

export const requestMicrophonePermission = (_rationale?: Rationale): Promise<PermissionResult> =>
  requestPermission('microphone', 'Allow Strimzo to record audio?');

export const requestCameraPermission = (_rationale?: Rationale): Promise<PermissionResult> =>
  requestPermission('camera', 'Allow Strimzo to take pictures and record video?');
