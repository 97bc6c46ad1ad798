import MoEngage, { MoEAppStatus, MoEProperties } from 'react-native-moengage';
import { config } from './config';
import type * as Browser from './moEngage';
import { quietly } from './quietly';

export const initialize = (): void => quietly(() => MoEngage.initialize(config.MOENGAGE_APP_ID));

export const trackEvent: typeof Browser.trackEvent = (name, attributes) =>
  quietly(() => {
    const properties = new MoEProperties();
    attributes.forEach(([key, value]) => properties.addAttribute(key, value as string));
    MoEngage.trackEvent(name, properties);
  });

export const setUserAttribute: typeof Browser.setUserAttribute = (name, value) =>
  quietly(() => MoEngage.setUserAttribute(name, value));
export const setUserUniqueId = (id: string): void => quietly(() => MoEngage.setUserUniqueID(id));
export const setUserEmail = (email: string): void => quietly(() => MoEngage.setUserEmailID(email));
export const setUserContactNumber = (phone: string): void =>
  quietly(() => MoEngage.setUserContactNumber(phone));
export const setUserFirstName = (name: string): void => quietly(() => MoEngage.setUserFirstName(name));
export const logout = (): void => quietly(() => MoEngage.logout());

export const setAppStatus: typeof Browser.setAppStatus = (status) =>
  quietly(() => MoEngage.setAppStatus(status === 'install' ? MoEAppStatus.Install : MoEAppStatus.Update));

export const onPushClick: typeof Browser.onPushClick = (listener) =>
  quietly(() =>
    MoEngage.setEventListener('pushClicked', ({ data }) =>
      // The SDK calls the payload a Map, but hands over the plain record that came with the push.
      listener({ payload: data.payload as unknown as Browser.PushClick['payload'] }),
    ),
  );

export const showInApp = (): void => quietly(() => MoEngage.showInApp());
export const registerForPush = (): void => quietly(() => MoEngage.registerForPush());
