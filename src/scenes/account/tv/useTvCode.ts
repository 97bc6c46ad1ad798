import { useRef, useState } from 'react';
import type { TextInput } from 'react-native';
import { accountHeaders } from '@/account/accountHeaders';
import { showLoginRequiredIfExpired } from '@/account/loginRequired';
import { isRefused, plainRequest } from '@/api/plainRequest';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { platformName } from '@/platform/platformName';
import { useAppNavigation } from '@/utils/appNavigation';
import { toAsciiDigits } from '@/utils/digits';
import { showErrorMessage } from '@/utils/flashMessages';
import { useOneAtATime } from '@/utils/useOneAtATime';
import { getErrorMessage, toSignInError } from '../kit/signInError';

const NO_CODE = ['', '', '', ''];
const RETRY_LOADER_TIME = 1000;

/** Any answer except null means that the TV is signed in. */
async function activateTv(code: string): Promise<boolean> {
  const url = `${config.APP_API_URL}v3.1/mobile/device-token/verify`;
  const headers = { ...(await accountHeaders()), unique_id: deviceInfo.uniqueId() };
  const options = { headers, anyBody: true };
  const { data } = await plainRequest.post<unknown>(url, { verification_code: code }, options);
  return data !== null;
}

/** The last box keeps the cursor after its character. The next character typed there replaces it. */
const getTypedCharacter = (text: string, old: string) =>
  (text.length > 1 ? text.replace(old, '') : text).charAt(0);

/** The four characters that the TV shows, one in each box. */
export function useTvCode() {
  const navigation = useAppNavigation();
  const [code, setCode] = useState(NO_CODE);
  const [isInvalid, setIsInvalid] = useState(false);
  const [isBusy, setIsBusy] = useState(false);
  const oneAtATime = useOneAtATime();
  const boxes = useRef<(TextInput | null)[]>([]);

  const put = (place: number, character: string) =>
    setCode((before) => before.map((old, index) => (index === place ? character : old)));

  async function activate(): Promise<void> {
    setIsBusy(true);
    try {
      const isActivated = await activateTv(code.join(''));
      setIsInvalid(!isActivated);
      if (isActivated) navigation.whenInFront(() => navigation.navigate('TVActivationScreen'));
    } catch (error) {
      const isExpired = await showLoginRequiredIfExpired(error);
      // A server that is down says nothing about the code.
      if (isRefused(error)) setIsInvalid(!isExpired);
      else if (!isExpired)
        navigation.whenInFront(() => showErrorMessage(getErrorMessage(toSignInError(error))));
    }
    setIsBusy(false);
  }

  return {
    code,
    isInvalid,
    isBusy,
    isComplete: code.every(Boolean),
    keepBox(place: number, box: TextInput | null) {
      boxes.current[place] = box;
    },
    type(place: number, text: string) {
      setIsInvalid(false);
      put(place, getTypedCharacter(toAsciiDigits(text), code[place]));
      if (text) boxes.current[place + 1]?.focus();
    },
    pressKey(place: number, key: string) {
      if (key !== 'Backspace' || code[place] || place === 0) return;
      boxes.current[place - 1]?.focus();
      // iPhones pass the key on to the newly focused box.
      if (platformName() === 'android') put(place - 1, '');
    },
    activate: () => void oneAtATime(activate),
    tryAgain() {
      setCode(NO_CODE);
      setIsInvalid(false);
      setIsBusy(true);
      setTimeout(() => setIsBusy(false), RETRY_LOADER_TIME);
    },
  };
}
