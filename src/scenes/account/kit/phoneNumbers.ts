import { useEffect, useEffectEvent } from 'react';
import * as phoneNumberHint from '@/platform/phoneNumberHint';
import { noteCaught } from '@/utils/caught';
import { withPlainDigits } from '@/utils/digits';

/** The sign-on service knows numbers with the country's code; the forms show and pass on ten digits. */
export const ssoNumber = (number: string): string => (number.length === 10 ? `91${number}` : number);
export const localNumber = (number: string): string => number.replace(/^91(?=\d{10}$)/, '');

export const isLocalNumber = (text: string): boolean => /^\d{10}$/.test(text);

/** The digits of a number as somebody has written it, without the "+91" or 0 that may stand before the ten of them. */
export const writtenNumber = (text: string): string =>
  withPlainDigits(text)
    .replace(/[^\d+]/g, '')
    .replace(/^(\+|00)91/, '')
    .replace(/\D/g, '')
    .replace(/^(91|0)(?=\d{10}$)/, '');

/** The same for a field that takes no more than ten digits. */
export const typedNumber = (text: string): string => writtenNumber(text).slice(0, 10);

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
      .catch(noteCaught)
      .finally(() => ended());
    return () => {
      isOpen = false;
    };
  }, []);
}
