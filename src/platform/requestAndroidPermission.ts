import { PermissionsAndroid, type Permission, type Rationale } from 'react-native';
import { logSdkError } from '@/utils/caughtErrors';

let lastRequest: Promise<unknown> = Promise.resolve();

/** Android refuses a permission request while another one is open, so each waits for the one before. */
export function requestAndroidPermission(
  permission: Permission,
  rationale?: Rationale,
): Promise<'granted' | 'denied'> {
  const answer = lastRequest
    .then(() => PermissionsAndroid.request(permission, rationale))
    .then(
      (said) => (said === PermissionsAndroid.RESULTS.GRANTED ? 'granted' : 'denied'),
      (error) => {
        logSdkError(error);
        return 'denied' as const;
      },
    );
  lastRequest = answer;
  return answer;
}
