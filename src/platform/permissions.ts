import { askPermission } from './browser/permissionPrompt';

export type PermissionAnswer = 'granted' | 'denied';
/** Shown first if the phone wants the request explained. */
type Rationale = { title: string; message: string; buttonNegative: string; buttonPositive: string };

/** Lets the app read sign-in codes from incoming text messages. Android only. */
export const requestSmsReading = (_rationale: Rationale): Promise<PermissionAnswer> =>
  askPermission('sms', 'Allow Strimzo to send and view SMS messages?');

export const requestMicrophone = (_rationale?: Rationale): Promise<PermissionAnswer> =>
  askPermission('microphone', 'Allow Strimzo to record audio?');

export const requestCamera = (_rationale?: Rationale): Promise<PermissionAnswer> =>
  askPermission('camera', 'Allow Strimzo to take pictures and record video?');
