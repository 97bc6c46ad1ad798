import { getLaunchParam, device } from './device';
import { showSystemDialog } from './systemDialog';

type PermissionName = 'sms' | 'microphone' | 'camera' | 'push' | 'tracking';
type Answer = 'granted' | 'denied';

declare module './device' {
  interface DeviceControls {
    /**
     * By default, all permissions are already granted, so that no prompt covers the app. With "ask", the phone asks
     * once. `?permissions=ask` does so for all of them.
     */
    permissions: { set(name: PermissionName, answer: Answer | 'ask'): void };
  }
}

const answers = new Map<PermissionName, Answer | 'ask'>();
const initialState = getLaunchParam('permissions') === 'ask' ? 'ask' : 'granted';
device.add('permissions', { set: (name, answer) => void answers.set(name, answer) });

export const permissionState = (name: PermissionName): Answer | 'ask' => answers.get(name) ?? initialState;

/** Asks for a permission in a system dialog, which can't be dismissed. Remembers the answer until the app restarts. */
export async function askPermission(name: PermissionName, question: string): Promise<Answer> {
  const known = permissionState(name);
  if (known !== 'ask') return known;
  const pressed = await showSystemDialog({ title: question, buttons: ['Don’t allow', 'Allow'] });
  const answer = pressed === 1 ? 'granted' : 'denied';
  answers.set(name, answer);
  return answer;
}
