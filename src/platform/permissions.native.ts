import { PermissionsAndroid } from 'react-native';
import { Camera } from 'expo-camera';
import { ExpoSpeechRecognitionModule } from 'expo-speech-recognition';
import { askAndroid } from './askAndroid';
import type * as Browser from './permissions';
import { platformName } from './platformName';

export const requestSmsReading: typeof Browser.requestSmsReading = (rationale) =>
  askAndroid(PermissionsAndroid.PERMISSIONS.READ_SMS, rationale);

export const requestMicrophone: typeof Browser.requestMicrophone = async (rationale) => {
  if (platformName() === 'android') return askAndroid(PermissionsAndroid.PERMISSIONS.RECORD_AUDIO, rationale);
  // iOS asks for the microphone and for speech recognition in one go.
  const { granted } = await ExpoSpeechRecognitionModule.requestPermissionsAsync().catch(() => ({
    granted: false,
  }));
  return granted ? 'granted' : 'denied';
};

export const requestCamera: typeof Browser.requestCamera = async (rationale) => {
  if (platformName() === 'android') return askAndroid(PermissionsAndroid.PERMISSIONS.CAMERA, rationale);
  const { granted } = await Camera.requestCameraPermissionsAsync().catch(() => ({ granted: false }));
  return granted ? 'granted' : 'denied';
};
