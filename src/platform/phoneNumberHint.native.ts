import { requestHint } from 'react-native-otp-verify';
import { platformName } from './platformName';
import { waitForSheetResult } from './waitForSheetResult';

export async function request(): Promise<string> {
  if (platformName() !== 'android') throw new Error('This phone does not offer its number');
  return waitForSheetResult(requestHint());
}
