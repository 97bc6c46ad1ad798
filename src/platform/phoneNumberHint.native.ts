import { requestHint } from 'react-native-otp-verify';
import { platformName } from './platformName';

export async function ask(): Promise<string> {
  if (platformName() !== 'android') throw new Error('This phone does not offer its number');
  return requestHint();
}
