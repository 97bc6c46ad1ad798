import MoEngage, { MoEAppStatus, MoEProperties } from 'react-native-moengage';
import { config } from '../config';
import { isTrackingAllowed, whenTrackingAllowed } from './whenTrackingAllowed';
import type * as BrowserVersion from './moEngage';
import { callSdk } from '../sdkErrors';

let pendingClicks: BrowserVersion.PushClick[] = [];
let handleClick = (click: BrowserVersion.PushClick): void => void pendingClicks.push(click);

let isInitialised = false;
/**
 * Initialises the SDK on the first call. The listener must be set before that, or the SDK would lose the tap on a push
 * notification that launched the app.
 */
function getInitialisedSdk() {
  if (isInitialised) return MoEngage;
  isInitialised = true;
  MoEngage.setEventListener('pushClicked', ({ data }) =>
    // The SDK types the payload as a Map, but passes the plain object that came with the push notification.
    handleClick({ payload: data.payload as unknown as BrowserVersion.PushClick['payload'] }),
  );
  MoEngage.initialize(config.MOENGAGE_APP_ID);
  // Push notifications need the SDK even if the user hasn't allowed tracking, so only turn its tracking off.
  if (!isTrackingAllowed()) MoEngage.disableDataTracking();
  return MoEngage;
}

export const initialize = (): void => callSdk(getInitialisedSdk);

export const setDataTracking: typeof BrowserVersion.setDataTracking = (isOn) =>
  callSdk(() =>
    isOn ? getInitialisedSdk().enableDataTracking() : getInitialisedSdk().disableDataTracking(),
  );

export const trackEvent: typeof BrowserVersion.trackEvent = (name, attributes) =>
  whenTrackingAllowed(() => {
    const properties = new MoEProperties();
    attributes.forEach(([key, value]) => properties.addAttribute(key, value as string));
    getInitialisedSdk().trackEvent(name, properties);
  });

export const setUserAttribute: typeof BrowserVersion.setUserAttribute = (name, value) =>
  whenTrackingAllowed(() => getInitialisedSdk().setUserAttribute(name, value));
export const setUserUniqueId = (id: string): void =>
  whenTrackingAllowed(() => getInitialisedSdk().identifyUser(id));
export const setUserEmail = (email: string): void =>
  whenTrackingAllowed(() => getInitialisedSdk().setUserEmailID(email));
export const setUserContactNumber = (phone: string): void =>
  whenTrackingAllowed(() => getInitialisedSdk().setUserContactNumber(phone));
export const setUserFirstName = (name: string): void =>
  whenTrackingAllowed(() => getInitialisedSdk().setUserFirstName(name));
export const logout = (): void => callSdk(() => getInitialisedSdk().logout());

export const setAppStatus: typeof BrowserVersion.setAppStatus = (status) =>
  whenTrackingAllowed(() =>
    getInitialisedSdk().setAppStatus(status === 'install' ? MoEAppStatus.Install : MoEAppStatus.Update),
  );

export function setPushClickListener(listener: (click: BrowserVersion.PushClick) => void): void {
  handleClick = listener;
  pendingClicks.forEach(listener);
  pendingClicks = [];
}

export const showInAppCampaign = (): void => whenTrackingAllowed(() => getInitialisedSdk().showInApp());
