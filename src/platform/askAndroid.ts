import { PermissionsAndroid, type Permission, type Rationale } from 'react-native';
import { noteOutside } from '@/utils/caught';

let question: Promise<unknown> = Promise.resolve();

/** Android refuses a permission request while another one is open, so each waits for the one before. */
export function askAndroid(permission: Permission, rationale?: Rationale): Promise<'granted' | 'denied'> {
  const answer = question
    .then(() => PermissionsAndroid.request(permission, rationale))
    .then(
      (said) => (said === PermissionsAndroid.RESULTS.GRANTED ? 'granted' : 'denied'),
      (error) => {
        noteOutside(error);
        return 'denied' as const;
      },
    );
  question = answer;
  return answer;
}
