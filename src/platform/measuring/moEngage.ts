import { record } from '../browser/analyticsLog';
import { getLaunchParam, device } from '../browser/device';
import { toForeground } from '../browser/foreground';

export type PushClick = { payload: { app_extra?: { moe_deeplink?: string } } };
type EventAttribute = readonly [name: string, value: unknown];

declare module '../browser/device' {
  interface DeviceControls {
    /** Simulates a tap on a marketing push with this link. `?push=` starts the app with one. */
    push: { click(link?: string): void };
  }
}

// Taps are kept until someone listens, so that the push that started the app isn't lost.
let pendingClicks: PushClick[] = [];
let listener: ((click: PushClick) => void) | undefined;

function click(link?: string): void {
  const event: PushClick = { payload: { app_extra: link ? { moe_deeplink: link } : {} } };
  toForeground();
  if (listener) listener(event);
  else pendingClicks.push(event);
}

device.add('push', { click });
const launchPush = getLaunchParam('push');
if (launchPush) click(launchPush);

export const initialize = (): void => record('moEngage', 'initialize');
/** If off, push messages still arrive, but the user isn't tracked. */
export const setDataTracking = (isOn: boolean): void => record('moEngage', 'dataTracking', undefined, isOn);

/** Attributes without a value are left out. */
export const trackEvent = (name: string, attributes: readonly EventAttribute[]): void =>
  record('moEngage', 'event', name, Object.fromEntries(attributes.filter(([, value]) => value != null)));

export const setUserAttribute = (name: string, value: string): void =>
  record('moEngage', 'userAttribute', name, value);
export const setUserUniqueId = (id: string): void => record('moEngage', 'uniqueId', undefined, id);
export const setUserEmail = (email: string): void => record('moEngage', 'email', undefined, email);
export const setUserContactNumber = (phone: string): void =>
  record('moEngage', 'contactNumber', undefined, phone);
export const setUserFirstName = (name: string): void => record('moEngage', 'firstName', undefined, name);
export const logout = (): void => record('moEngage', 'logout');

/** Reports whether the app was newly installed or updated. */
export const setAppStatus = (status: 'install' | 'update'): void => record('moEngage', 'appStatus', status);

/** There is only one listener. A new one replaces it. */
export function onPushClick(newListener: (click: PushClick) => void): void {
  listener = newListener;
  const missed = pendingClicks;
  pendingClicks = [];
  missed.forEach(newListener);
}

/** Lets the service show its in-app campaign, if there is one for this user. */
export const showInApp = (): void => record('moEngage', 'showInApp');
