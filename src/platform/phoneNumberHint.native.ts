import { requestHint } from 'react-native-otp-verify';
import { platformName } from './platformName';
import { sheetAnswer } from './sheetAnswer';

export async function ask(): Promise<string> {
  if (platformName() !== 'android') throw new Error('This phone does not offer its number');
  return sheetAnswer(requestHint());
}
