import { promptForPermission } from './browser/permissionPrompt';

export type PermissionResult = 'granted' | 'denied';
/** Android may show this explanation before its permission prompt. */
type Rationale = { title: string; message: string; buttonNegative: string; buttonPositive: string };

/** Requests the permission to read sign-in codes from text messages. Android only. */
export const requestSmsPermission = (_rationale: Rationale): Promise<PermissionResult> =>
  promptForPermission('sms', 'Allow Strimzo to send and view SMS messages?');

export const requestMicrophonePermission = (_rationale?: Rationale): Promise<PermissionResult> =>
  promptForPermission('microphone', 'Allow Strimzo to record audio?');

export const requestCameraPermission = (_rationale?: Rationale): Promise<PermissionResult> =>
  promptForPermission('camera', 'Allow Strimzo to take pictures and record video?');
