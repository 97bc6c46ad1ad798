import { PermissionsAndroid } from 'react-native';
import { Camera } from 'expo-camera';
import { ExpoSpeechRecognitionModule } from 'expo-speech-recognition';
import { requestAndroidPermission } from './requestAndroidPermission';
import type * as BrowserVersion from './permissions';
import { platformName } from './platformName';
import { withFallback } from './sdkErrors';

async function requestIosPermission(
  requestPermission: () => Promise<{ granted: boolean }>,
): Promise<BrowserVersion.PermissionResult> {
  const { granted } = await withFallback(requestPermission, { granted: false });
  return granted ? 'granted' : 'denied';
}

export const requestSmsPermission: typeof BrowserVersion.requestSmsPermission = (rationale) =>
  requestAndroidPermission(PermissionsAndroid.PERMISSIONS.READ_SMS, rationale);

export const requestMicrophonePermission: typeof BrowserVersion.requestMicrophonePermission = (rationale) =>
  platformName() === 'android'
    ? requestAndroidPermission(PermissionsAndroid.PERMISSIONS.RECORD_AUDIO, rationale)
    : // This also requests permission for speech recognition.
      requestIosPermission(() => ExpoSpeechRecognitionModule.requestPermissionsAsync());

export const requestCameraPermission: typeof BrowserVersion.requestCameraPermission = (rationale) =>
  platformName() === 'android'
    ? requestAndroidPermission(PermissionsAndroid.PERMISSIONS.CAMERA, rationale)
    : requestIosPermission(() => Camera.requestCameraPermissionsAsync());
