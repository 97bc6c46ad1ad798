import { PermissionsAndroid, type Permission } from 'react-native';
import { Camera } from 'expo-camera';
import { ExpoSpeechRecognitionModule } from 'expo-speech-recognition';
import type * as Browser from './permissions';
import { platformName } from './platformName';

async function ask(permission: Permission, rationale?: Browser.Rationale): Promise<Browser.PermissionAnswer> {
  try {
    const answer = await PermissionsAndroid.request(permission, rationale);
    return answer === PermissionsAndroid.RESULTS.GRANTED ? 'granted' : 'denied';
  } catch {
    return 'denied';
  }
}

export const requestSmsReading: typeof Browser.requestSmsReading = (rationale) =>
  ask(PermissionsAndroid.PERMISSIONS.READ_SMS, rationale);

export const requestMicrophone: typeof Browser.requestMicrophone = async (rationale) => {
  if (platformName() === 'android') return ask(PermissionsAndroid.PERMISSIONS.RECORD_AUDIO, rationale);
  // iOS asks for the microphone and for speech recognition in one go.
  const { granted } = await ExpoSpeechRecognitionModule.requestPermissionsAsync().catch(() => ({
    granted: false,
  }));
  return granted ? 'granted' : 'denied';
};

export const requestCamera: typeof Browser.requestCamera = async (rationale) => {
  if (platformName() === 'android') return ask(PermissionsAndroid.PERMISSIONS.CAMERA, rationale);
  const { granted } = await Camera.requestCameraPermissionsAsync().catch(() => ({ granted: false }));
  return granted ? 'granted' : 'denied';
};
