import { PermissionsAndroid, Platform } from 'react-native';
import * as Messaging from '@react-native-firebase/messaging';
import MoEngage from 'react-native-moengage';
import { askAndroid } from './askAndroid';
import { platformName } from './platformName';

const { AUTHORIZED, PROVISIONAL } = Messaging.AuthorizationStatus;

// Firebase asks on iOS only, and Android itself since version 13.
async function askOnAndroid(): Promise<boolean> {
  if (Number(Platform.Version) < 33) return true;
  const answer = await askAndroid(PermissionsAndroid.PERMISSIONS.POST_NOTIFICATIONS);
  const isGranted = answer === 'granted';
  MoEngage.pushPermissionResponseAndroid(isGranted);
  return isGranted;
}

async function askOnIos(): Promise<boolean> {
  const answer = await Messaging.requestPermission(Messaging.getMessaging());
  return answer === AUTHORIZED || answer === PROVISIONAL;
}

export const requestPermission = (): Promise<boolean> =>
  (platformName() === 'android' ? askOnAndroid() : askOnIos()).catch(() => false);

// An iPhone is known by Apple's own token, not by Firebase's.
const readToken = platformName() === 'android' ? Messaging.getToken : Messaging.getAPNSToken;

export async function token(): Promise<string> {
  try {
    return (await readToken(Messaging.getMessaging())) ?? '';
  } catch {
    return '';
  }
}
