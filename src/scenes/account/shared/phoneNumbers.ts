import { useEffect, useEffectEvent } from 'react';
import * as phoneNumberHint from '@/platform/phoneNumberHint';
import { logIfBug } from '@/utils/caughtErrors';
import { toAsciiDigits } from '@/utils/digits';

/** The sign-on server expects numbers with the country code, but our forms use ten digits. */
export const withCountryCode = (number: string): string => (number.length === 10 ? `91${number}` : number);
export const withoutCountryCode = (number: string): string => number.replace(/^91(?=\d{10}$)/, '');

export const isTenDigitNumber = (text: string): boolean => /^\d{10}$/.test(text);

/** Returns the digits of a number entered by the user, without the country code or a leading 0. */
export const parsePhoneNumber = (text: string): string =>
  toAsciiDigits(text)
    .replace(/[^\d+]/g, '')
    .replace(/^(\+|00)91/, '')
    .replace(/\D/g, '')
    .replace(/^(91|0)(?=\d{10}$)/, '');

/** For text fields: ignores any digits after the tenth. */
export const parsePhoneNumberInput = (text: string): string => parsePhoneNumber(text).slice(0, 10);

export const getSsoIdentity = (emailOrNumber: string, isMobile: boolean) =>
  isMobile ? { cellNumber: withCountryCode(emailOrNumber) } : { email: emailOrNumber };

/** When the page opens, offers to fill in the phone's own number. `onEnd` runs even if the user declines. */
export function usePhoneNumberHint(onNumber: (lastTenDigits: string) => void, onEnd?: () => void): void {
  const handleNumber = useEffectEvent(onNumber);
  const handleEnd = useEffectEvent(() => onEnd?.());
  useEffect(() => {
    let isMounted = true;
    phoneNumberHint
      .request()
      .then((number) => isMounted && handleNumber(number.replace(/\D/g, '').slice(-10)))
      // Not critical: the user can type the number.
      .catch(logIfBug)
      .finally(() => handleEnd());
    return () => {
      isMounted = false;
    };
  }, []);
}
