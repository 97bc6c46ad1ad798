import MoEngage, { MoEAppStatus, MoEProperties } from 'react-native-moengage';
import { config } from '../config';
import { isTrackingAllowed, whenTrackingAllowed } from './whenTrackingAllowed';
import type * as Browser from './moEngage';
import { ignoreErrors } from '../sdkErrors';

let pendingClicks: Browser.PushClick[] = [];
let handleClick = (click: Browser.PushClick): void => void pendingClicks.push(click);

let isInitialised = false;
/** Initialises the SDK before its first use, as it loses any earlier calls, and push taps that nobody listens for. */
function sdk() {
  if (isInitialised) return MoEngage;
  isInitialised = true;
  MoEngage.setEventListener('pushClicked', ({ data }) =>
    // The SDK types the payload as a Map, but passes the plain object that came with the push.
    handleClick({ payload: data.payload as unknown as Browser.PushClick['payload'] }),
  );
  MoEngage.initialize(config.MOENGAGE_APP_ID);
  // The SDK has to run for push messages, even before the user has agreed to tracking.
  if (!isTrackingAllowed()) MoEngage.disableDataTracking();
  return MoEngage;
}

export const initialize = (): void => ignoreErrors(sdk);

export const setDataTracking: typeof Browser.setDataTracking = (isOn) =>
  ignoreErrors(() => (isOn ? sdk().enableDataTracking() : sdk().disableDataTracking()));

export const trackEvent: typeof Browser.trackEvent = (name, attributes) =>
  whenTrackingAllowed(() => {
    const properties = new MoEProperties();
    attributes.forEach(([key, value]) => properties.addAttribute(key, value as string));
    sdk().trackEvent(name, properties);
  });

export const setUserAttribute: typeof Browser.setUserAttribute = (name, value) =>
  whenTrackingAllowed(() => sdk().setUserAttribute(name, value));
export const setUserUniqueId = (id: string): void => whenTrackingAllowed(() => sdk().identifyUser(id));
export const setUserEmail = (email: string): void => whenTrackingAllowed(() => sdk().setUserEmailID(email));
export const setUserContactNumber = (phone: string): void =>
  whenTrackingAllowed(() => sdk().setUserContactNumber(phone));
export const setUserFirstName = (name: string): void =>
  whenTrackingAllowed(() => sdk().setUserFirstName(name));
export const logout = (): void => ignoreErrors(() => sdk().logout());

export const setAppStatus: typeof Browser.setAppStatus = (status) =>
  whenTrackingAllowed(() =>
    sdk().setAppStatus(status === 'install' ? MoEAppStatus.Install : MoEAppStatus.Update),
  );

export function onPushClick(listener: (click: Browser.PushClick) => void): void {
  handleClick = listener;
  pendingClicks.forEach(listener);
  pendingClicks = [];
}

export const showInApp = (): void => whenTrackingAllowed(() => sdk().showInApp());
