import { getLaunchParam, deviceControls } from './device';
import { showSystemDialog } from './systemDialog';

type PermissionName = 'sms' | 'microphone' | 'camera' | 'push' | 'tracking';
type Decision = 'granted' | 'denied';

declare module './device' {
  interface DeviceControls {
    /**
     * By default, all permissions are already granted, so that no prompt covers the app. With "ask", the next request
     * shows a prompt. `?permissions=ask` sets this for all permissions.
     */
    permissions: { set(name: PermissionName, newState: Decision | 'ask'): void };
  }
}

const states = new Map<PermissionName, Decision | 'ask'>();
const initialState = getLaunchParam('permissions') === 'ask' ? 'ask' : 'granted';
deviceControls.add('permissions', { set: (name, newState) => void states.set(name, newState) });

export const getPermissionState = (name: PermissionName): Decision | 'ask' =>
  states.get(name) ?? initialState;

/** Asks the user for a permission, unless it's already granted or denied. */
export async function promptForPermission(name: PermissionName, question: string): Promise<Decision> {
  const state = getPermissionState(name);
  if (state !== 'ask') return state;
  const buttonIndex = await showSystemDialog({ title: question, buttons: ['Don’t allow', 'Allow'] });
  const decision = buttonIndex === 1 ? 'granted' : 'denied';
  states.set(name, decision);
  return decision;
}
