import { handleIdentifierValidation, isOnlyNumber } from '@/utils/formValidators';

/** What somebody is known by: an e-mail address or, in mobile mode, ten digits. */
export type Identifier = {
  text: string;
  isMobile: boolean;
  canContinue: boolean;
  /** How the text was judged when the field was left: not yet (null), good (""), or a message. */
  errorText: string | null;
};

export const NO_IDENTIFIER: Identifier = { text: '', isMobile: false, canContinue: false, errorText: null };

export const mobileIdentifier = (text: string): Identifier => ({
  ...NO_IDENTIFIER,
  text,
  isMobile: true,
  canContinue: true,
});

/** The tenth digit tells that it is a number. It stays one until the field is empty. */
export function identifierTyped(before: Identifier, typed: string): Identifier {
  const text = typed.trim();
  if (!text) return NO_IDENTIFIER;
  // What was said of it as an address no longer counts.
  if (/^\d{10}$/.test(typed))
    return before.isMobile ? { ...before, text, canContinue: true } : mobileIdentifier(text);
  return { ...before, text, canContinue: !isOnlyNumber(text) };
}

export function identifierLeft(before: Identifier): Identifier {
  const message = handleIdentifierValidation(before.text, before.isMobile);
  const isUntouched = !before.text && !before.isMobile;
  return { ...before, errorText: isUntouched ? before.errorText : message, canContinue: message === '' };
}
