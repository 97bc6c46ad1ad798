import type { PermissionResult } from '../permissions';
import { getLaunchParam, deviceControls } from './device';
import { showSystemDialog } from './systemDialog';

type PermissionName = 'sms' | 'microphone' | 'camera' | 'push' | 'tracking';

declare module './device' {
  interface DeviceControls {
    /**
     * By default, all permissions are already granted, so that no prompt covers the app. With "ask", the next request
     * shows a prompt. `?permissions=ask` sets this for all permissions.
     */
    permissions: { set(name: PermissionName, newState: PermissionResult | 'ask'): void };
  }
}

const states = new Map<PermissionName, PermissionResult | 'ask'>();
const initialState = getLaunchParam('permissions') === 'ask' ? 'ask' : 'granted';
deviceControls.add('permissions', { set: (name, newState) => void states.set(name, newState) });

export const getPermissionState = (name: PermissionName): PermissionResult | 'ask' =>
  states.get(name) ?? initialState;

/** Asks the user for a permission, unless it's already granted or denied. */
export async function requestPermission(name: PermissionName, question: string): Promise<PermissionResult> {
  const state = getPermissionState(name);
  if (state !== 'ask') return state;
  const buttonIndex = await showSystemDialog({ title: question, buttons: ['Don’t allow', 'Allow'] });
  const result = buttonIndex === 1 ? 'granted' : 'denied';
  states.set(name, result);
  return result;
}
