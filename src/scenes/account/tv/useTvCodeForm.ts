import { useRef, useState } from 'react';
import type { TextInput } from 'react-native';
import { getAccountHeaders } from '@/account/accountHeaders';
import { showLoginRequiredIfExpired } from '@/account/loginRequired';
import { isFinalFailure, httpRequest } from '@/api/httpRequest';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { useAppNavigation } from '@/utils/appNavigation';
import { toAsciiDigits } from '@/utils/digits';
import { showErrorMessage } from '@/utils/flashMessages';
import { useRunUnlessBusy } from '@/utils/useRunUnlessBusy';
import { getAccountErrorMessage, toAccountError } from '../shared/accountError';

const EMPTY_CODE = ['', '', '', ''];
const RETRY_LOADER_TIME = 1000;

/** Returns whether the TV is now signed in. The server may refuse a code with an error, or by responding with null. */
async function activateTv(code: string): Promise<boolean> {
  const url = `${config.APP_API_URL}v3.1/mobile/device-token/verify`;
  const headers = { ...(await getAccountHeaders()), unique_id: deviceInfo.uniqueId() };
  const options = { headers, isContentOptional: true };
  const { data } = await httpRequest.post<unknown>(url, { verification_code: code }, options);
  return data !== null;
}

/** The last box keeps the focus when it's full. The next character typed there replaces the previous one. */
const getTypedCharacter = (text: string, previous: string) =>
  (text.length > 1 ? text.replace(previous, '') : text).charAt(0);

export function useTvCodeForm() {
  const navigation = useAppNavigation();
  const [code, setCode] = useState(EMPTY_CODE);
  const [isInvalid, setIsInvalid] = useState(false);
  const [isBusy, setIsBusy] = useState(false);
  const runUnlessBusy = useRunUnlessBusy();
  const inputs = useRef<(TextInput | null)[]>([]);

  const setCharacter = (position: number, character: string) =>
    setCode((characters) => characters.map((previous, index) => (index === position ? character : previous)));

  async function submitCode(): Promise<void> {
    setIsBusy(true);
    try {
      const isActivated = await activateTv(code.join(''));
      setIsInvalid(!isActivated);
      if (isActivated) navigation.whenVisible(() => navigation.navigate('TVActivationScreen'));
    } catch (error) {
      const isExpired = await showLoginRequiredIfExpired(error);
      // Other errors, such as an outage, say nothing about the code.
      if (isFinalFailure(error)) setIsInvalid(!isExpired);
      else if (!isExpired)
        navigation.whenVisible(() => showErrorMessage(getAccountErrorMessage(toAccountError(error))));
    }
    setIsBusy(false);
  }

  return {
    code,
    isInvalid,
    isBusy,
    isComplete: code.every(Boolean),
    setInput(position: number, input: TextInput | null) {
      inputs.current[position] = input;
    },
    handleCharacterChange(position: number, text: string) {
      setIsInvalid(false);
      setCharacter(position, getTypedCharacter(toAsciiDigits(text), code[position]));
      if (text) inputs.current[position + 1]?.focus();
    },
    handleKeyPress(position: number, key: string) {
      if (key !== 'Backspace' || code[position] || position === 0) return;
      inputs.current[position - 1]?.focus();
      // iPhones don't need this, because there, the newly focused field also gets the key press.
      if (platformName() === 'android') setCharacter(position - 1, '');
    },
    activate: () => void runUnlessBusy(submitCode),
    clearCode() {
      setCode(EMPTY_CODE);
      setIsInvalid(false);
      // Nothing is loading. The loader only shows the user that a new attempt begins.
      setIsBusy(true);
      setTimeout(() => setIsBusy(false), RETRY_LOADER_TIME);
    },
  };
}
