import MoEngage, { MoEAppStatus, MoEProperties } from 'react-native-moengage';
import { config } from '../config';
import { mayMeasure, measure } from './measuring';
import type * as Browser from './moEngage';
import { quietly } from '../quietly';

let waiting: Browser.PushClick[] = [];
let hear = (click: Browser.PushClick): void => void waiting.push(click);

let isInitialised = false;
/** Initialises the SDK before its first use, as it loses any earlier calls, and push taps that nobody listens for. */
function sdk() {
  if (isInitialised) return MoEngage;
  isInitialised = true;
  MoEngage.setEventListener('pushClicked', ({ data }) =>
    // The SDK types the payload as a Map, but passes the plain object that came with the push.
    hear({ payload: data.payload as unknown as Browser.PushClick['payload'] }),
  );
  MoEngage.initialize(config.MOENGAGE_APP_ID);
  // The SDK has to run for push messages, even before the user has agreed to tracking.
  if (!mayMeasure()) MoEngage.disableDataTracking();
  return MoEngage;
}

export const initialize = (): void => quietly(sdk);

export const setDataTracking: typeof Browser.setDataTracking = (isOn) =>
  quietly(() => (isOn ? sdk().enableDataTracking() : sdk().disableDataTracking()));

export const trackEvent: typeof Browser.trackEvent = (name, attributes) =>
  measure(() => {
    const properties = new MoEProperties();
    attributes.forEach(([key, value]) => properties.addAttribute(key, value as string));
    sdk().trackEvent(name, properties);
  });

export const setUserAttribute: typeof Browser.setUserAttribute = (name, value) =>
  measure(() => sdk().setUserAttribute(name, value));
export const setUserUniqueId = (id: string): void => measure(() => sdk().identifyUser(id));
export const setUserEmail = (email: string): void => measure(() => sdk().setUserEmailID(email));
export const setUserContactNumber = (phone: string): void => measure(() => sdk().setUserContactNumber(phone));
export const setUserFirstName = (name: string): void => measure(() => sdk().setUserFirstName(name));
export const logout = (): void => quietly(() => sdk().logout());

export const setAppStatus: typeof Browser.setAppStatus = (status) =>
  measure(() => sdk().setAppStatus(status === 'install' ? MoEAppStatus.Install : MoEAppStatus.Update));

export function onPushClick(listener: (click: Browser.PushClick) => void): void {
  hear = listener;
  waiting.forEach(listener);
  waiting = [];
}

export const showInApp = (): void => measure(() => sdk().showInApp());
