import { PermissionsAndroid, Platform } from 'react-native';
import * as Messaging from '@react-native-firebase/messaging';
import MoEngage from 'react-native-moengage';
import { requestAndroidPermission } from './requestAndroidPermission';
import { platformName } from './platformName';
import { withFallback, callSdk } from './sdkErrors';

// Firebase only requests the permission on iOS. Android 13 and later have their own permission.
async function requestAndroidPushPermission(): Promise<boolean> {
  if (Number(Platform.Version) < 33) return true;
  const result = await requestAndroidPermission(PermissionsAndroid.PERMISSIONS.POST_NOTIFICATIONS);
  const isGranted = result === 'granted';
  callSdk(() => MoEngage.pushPermissionResponseAndroid(isGranted));
  return isGranted;
}

async function requestIosPushPermission(): Promise<boolean> {
  const { AUTHORIZED, PROVISIONAL } = Messaging.AuthorizationStatus;
  const status = await Messaging.requestPermission(Messaging.getMessaging());
  return status === AUTHORIZED || status === PROVISIONAL;
}

export const requestPushPermission = (): Promise<boolean> =>
  withFallback(platformName() === 'android' ? requestAndroidPushPermission : requestIosPushPermission, false);

// On iPhones, the push service needs Apple's token instead of Firebase's.
const readToken = (): Promise<string | null> =>
  platformName() === 'android'
    ? Messaging.getToken(Messaging.getMessaging())
    : Messaging.getAPNSToken(Messaging.getMessaging());

export const getPushToken = async (): Promise<string> => (await withFallback(readToken, '')) ?? '';
