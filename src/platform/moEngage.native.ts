import MoEngage, { MoEAppStatus, MoEProperties } from 'react-native-moengage';
import { config } from './config';
import { mayMeasure, measure } from './measuring';
import type * as Browser from './moEngage';
import { quietly } from './quietly';

export const setDataTracking: typeof Browser.setDataTracking = (isOn) =>
  quietly(() => (isOn ? MoEngage.enableDataTracking() : MoEngage.disableDataTracking()));

export function initialize(): void {
  quietly(() => MoEngage.initialize(config.MOENGAGE_APP_ID));
  // It must run for the sake of push messages, also before the person has agreed to be measured.
  if (!mayMeasure()) setDataTracking(false);
}

export const trackEvent: typeof Browser.trackEvent = (name, attributes) =>
  measure(() => {
    const properties = new MoEProperties();
    attributes.forEach(([key, value]) => properties.addAttribute(key, value as string));
    MoEngage.trackEvent(name, properties);
  });

export const setUserAttribute: typeof Browser.setUserAttribute = (name, value) =>
  measure(() => MoEngage.setUserAttribute(name, value));
export const setUserUniqueId = (id: string): void => measure(() => MoEngage.setUserUniqueID(id));
export const setUserEmail = (email: string): void => measure(() => MoEngage.setUserEmailID(email));
export const setUserContactNumber = (phone: string): void =>
  measure(() => MoEngage.setUserContactNumber(phone));
export const setUserFirstName = (name: string): void => measure(() => MoEngage.setUserFirstName(name));
export const logout = (): void => quietly(() => MoEngage.logout());

export const setAppStatus: typeof Browser.setAppStatus = (status) =>
  measure(() => MoEngage.setAppStatus(status === 'install' ? MoEAppStatus.Install : MoEAppStatus.Update));

export const onPushClick: typeof Browser.onPushClick = (listener) =>
  quietly(() =>
    MoEngage.setEventListener('pushClicked', ({ data }) =>
      // The SDK calls the payload a Map, but hands over the plain record that came with the push.
      listener({ payload: data.payload as unknown as Browser.PushClick['payload'] }),
    ),
  );

export const showInApp = (): void => measure(() => MoEngage.showInApp());
