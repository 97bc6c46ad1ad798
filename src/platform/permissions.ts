import { askPermission } from './browser/permissionPrompt';

export type PermissionAnswer = 'granted' | 'denied';
/** What to tell a person first when the phone wants the question explained. */
type Rationale = { title: string; message: string; buttonNegative: string; buttonPositive: string };

/** Android only: lets the app find a sign-in code in an arriving text message. */
export const requestSmsReading = (_rationale: Rationale): Promise<PermissionAnswer> =>
  askPermission('sms', 'Allow Strimzo to send and view SMS messages?');

export const requestMicrophone = (_rationale?: Rationale): Promise<PermissionAnswer> =>
  askPermission('microphone', 'Allow Strimzo to record audio?');

export const requestCamera = (_rationale?: Rationale): Promise<PermissionAnswer> =>
  askPermission('camera', 'Allow Strimzo to take pictures and record video?');
