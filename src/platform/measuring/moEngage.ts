import { record } from '../browser/analyticsLog';
import { atLaunch, device } from '../browser/device';
import { toForeground } from '../browser/foreground';

export type PushClick = { payload: { app_extra?: { moe_deeplink?: string } } };
type EventAttribute = readonly [name: string, value: unknown];

declare module '../browser/device' {
  interface DeviceControls {
    /** A tap on a marketing push with this link. `?push=` starts the app with one. */
    push: { click(link?: string): void };
  }
}

// A tap that comes before anyone listens is kept, so the push that started the app is not lost.
let waiting: PushClick[] = [];
let listener: ((click: PushClick) => void) | undefined;

function click(link?: string): void {
  const event: PushClick = { payload: { app_extra: link ? { moe_deeplink: link } : {} } };
  toForeground();
  if (listener) listener(event);
  else waiting.push(event);
}

device.add('push', { click });
const launchPush = atLaunch('push');
if (launchPush) click(launchPush);

export const initialize = (): void => record('moEngage', 'initialize');
/** Without it push messages still arrive, and nothing else is known of the person. */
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

/** Tells a new installation from an updated one. */
export const setAppStatus = (status: 'install' | 'update'): void => record('moEngage', 'appStatus', status);

/** There is one listener; a new one takes the place of the old. */
export function onPushClick(newListener: (click: PushClick) => void): void {
  listener = newListener;
  const missed = waiting;
  waiting = [];
  missed.forEach(newListener);
}

/** Lets the service show its in-app campaign, if there is one for this person. */
export const showInApp = (): void => record('moEngage', 'showInApp');
