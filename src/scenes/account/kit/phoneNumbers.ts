import { useEffect, useEffectEvent } from 'react';
import * as phoneNumberHint from '@/platform/phoneNumberHint';

/** The sign-on service knows numbers with the country's code; the forms show and pass on ten digits. */
export const ssoNumber = (number: string): string => (number.length === 10 ? `91${number}` : number);
export const localNumber = (number: string): string => number.replace(/^91(?=\d{10}$)/, '');

/** What somebody has typed or pasted as their number: ten digits, with or without "+91" or 0 before them. */
export const typedNumber = (text: string): string =>
  text
    .replace(/\D/g, '')
    .replace(/^((00)?91|0)(?=\d{10}$)/, '')
    .slice(0, 10);

/** Who a request is about. */
export const ssoAddress = (emailOrNumber: string, isMobile: boolean) =>
  isMobile ? { cellNumber: ssoNumber(emailOrNumber) } : { email: emailOrNumber };

/** Offers the phone's own number when the page opens. `onEnd` runs in any case. */
export function usePhoneHint(onNumber: (lastTenDigits: string) => void, onEnd?: () => void): void {
  const picked = useEffectEvent(onNumber);
  const ended = useEffectEvent(() => onEnd?.());
  useEffect(() => {
    let isOpen = true;
    phoneNumberHint
      .ask()
      .then((number) => isOpen && picked(number.replace(/\D/g, '').slice(-10)))
      // Most people type their number.
      .catch(() => {})
      .finally(() => ended());
    return () => {
      isOpen = false;
    };
  }, []);
}
