import { PermissionsAndroid, Platform } from 'react-native';
import * as Messaging from '@react-native-firebase/messaging';
import MoEngage from 'react-native-moengage';
import { requestAndroidPermission } from './requestAndroidPermission';
import { platformName } from './platformName';
import { withFallback, ignoreErrors } from './sdkErrors';

// Firebase only asks on iOS. Android has its own permission since version 13.
async function askOnAndroid(): Promise<boolean> {
  if (Number(Platform.Version) < 33) return true;
  const answer = await requestAndroidPermission(PermissionsAndroid.PERMISSIONS.POST_NOTIFICATIONS);
  const isGranted = answer === 'granted';
  ignoreErrors(() => MoEngage.pushPermissionResponseAndroid(isGranted));
  return isGranted;
}

async function askOnIos(): Promise<boolean> {
  const { AUTHORIZED, PROVISIONAL } = Messaging.AuthorizationStatus;
  const answer = await Messaging.requestPermission(Messaging.getMessaging());
  return answer === AUTHORIZED || answer === PROVISIONAL;
}

export const requestPermission = (): Promise<boolean> =>
  withFallback(platformName() === 'android' ? askOnAndroid : askOnIos, false);

// iPhones are identified by Apple's token, not by Firebase's.
const readToken = (): Promise<string | null> =>
  platformName() === 'android'
    ? Messaging.getToken(Messaging.getMessaging())
    : Messaging.getAPNSToken(Messaging.getMessaging());

export const token = async (): Promise<string> => (await withFallback(readToken, '')) ?? '';
