import { logAnalyticsCall } from '../browser/analyticsLog';
import { getLaunchParam, deviceControls } from '../browser/device';
import { moveToForeground } from '../browser/foreground';

export type PushClick = { payload: { app_extra?: { moe_deeplink?: string } } };
type EventAttribute = readonly [name: string, value: unknown];

declare module '../browser/device' {
  interface DeviceControls {
    /** Simulates a tap on a push notification with this link. To launch the app from one, use `?push=` in the URL. */
    push: { click(link?: string): void };
  }
}

// Taps wait here until there is a listener. Otherwise, the push notification that launched the app would be lost.
let pendingClicks: PushClick[] = [];
let listener: ((click: PushClick) => void) | undefined;

function simulatePushClick(link?: string): void {
  const pushClick: PushClick = { payload: { app_extra: link ? { moe_deeplink: link } : {} } };
  moveToForeground();
  if (listener) listener(pushClick);
  else pendingClicks.push(pushClick);
}

deviceControls.add('push', { click: simulatePushClick });
const launchPushLink = getLaunchParam('push');
if (launchPushLink) simulatePushClick(launchPushLink);

export const initialize = (): void => logAnalyticsCall('moEngage', 'initialize');
/** Turns tracking on or off. Push notifications arrive either way. */
export const setDataTracking = (isOn: boolean): void =>
  logAnalyticsCall('moEngage', 'dataTracking', { params: isOn });

/** Attributes without a value are left out. */
export const trackEvent = (name: string, attributes: readonly EventAttribute[]): void =>
  logAnalyticsCall('moEngage', 'event', {
    name,
    params: Object.fromEntries(attributes.filter(([, value]) => value != null)),
  });

export const setUserAttribute = (name: string, value: string): void =>
  logAnalyticsCall('moEngage', 'userAttribute', { name, params: value });
export const setUserUniqueId = (id: string): void => logAnalyticsCall('moEngage', 'uniqueId', { params: id });
export const setUserEmail = (email: string): void => logAnalyticsCall('moEngage', 'email', { params: email });
export const setUserContactNumber = (phone: string): void =>
  logAnalyticsCall('moEngage', 'contactNumber', { params: phone });
export const setUserFirstName = (name: string): void =>
  logAnalyticsCall('moEngage', 'firstName', { params: name });
export const logout = (): void => logAnalyticsCall('moEngage', 'logout');

export const setAppStatus = (status: 'install' | 'update'): void =>
  logAnalyticsCall('moEngage', 'appStatus', { name: status });

/** Sets the listener for taps on push notifications, including earlier ones. It replaces the previous listener. */
export function setPushClickListener(newListener: (click: PushClick) => void): void {
  listener = newListener;
  const missedClicks = pendingClicks;
  pendingClicks = [];
  missedClicks.forEach(newListener);
}

export const showInAppCampaign = (): void => logAnalyticsCall('moEngage', 'showInApp');
