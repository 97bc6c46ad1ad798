import { PermissionsAndroid, type Permission, type Rationale } from 'react-native';
import { logSdkError } from '@/utils/caughtErrors';
import type { PermissionResult } from './permissions';

let lastRequest: Promise<unknown> = Promise.resolve();

/** Asks the user for a permission. Waits for the previous request, because Android refuses two at a time. */
export function requestAndroidPermission(
  permission: Permission,
  rationale?: Rationale,
): Promise<PermissionResult> {
  const request = lastRequest
    .then(() => PermissionsAndroid.request(permission, rationale))
    .then(
      (result) => (result === PermissionsAndroid.RESULTS.GRANTED ? 'granted' : 'denied'),
      (error) => {
        logSdkError(error);
        return 'denied' as const;
      },
    );
  lastRequest = request;
  return request;
}
