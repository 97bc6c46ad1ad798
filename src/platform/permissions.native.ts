import { PermissionsAndroid } from 'react-native';
import { Camera } from 'expo-camera';
import { ExpoSpeechRecognitionModule } from 'expo-speech-recognition';
import { askAndroid } from './askAndroid';
import type * as Browser from './permissions';
import { platformName } from './platformName';
import { orElse } from './quietly';

async function askIos(ask: () => Promise<{ granted: boolean }>): Promise<Browser.PermissionAnswer> {
  const { granted } = await orElse(ask, { granted: false });
  return granted ? 'granted' : 'denied';
}

export const requestSmsReading: typeof Browser.requestSmsReading = (rationale) =>
  askAndroid(PermissionsAndroid.PERMISSIONS.READ_SMS, rationale);

export const requestMicrophone: typeof Browser.requestMicrophone = (rationale) =>
  platformName() === 'android'
    ? askAndroid(PermissionsAndroid.PERMISSIONS.RECORD_AUDIO, rationale)
    : // iOS asks for the microphone and for speech recognition in one go.
      askIos(() => ExpoSpeechRecognitionModule.requestPermissionsAsync());

export const requestCamera: typeof Browser.requestCamera = (rationale) =>
  platformName() === 'android'
    ? askAndroid(PermissionsAndroid.PERMISSIONS.CAMERA, rationale)
    : askIos(() => Camera.requestCameraPermissionsAsync());
