import { withPlainDigits } from '@/utils/digits';
import { handleIdentifierValidation } from '@/utils/formValidators';
import { writtenNumber } from '../kit/phoneNumbers';

/** An email address, or a mobile number without its country code. */
type Identifier = { identifier: string; isMobile: boolean };

/** Matches digits and whatever users and their phones put between them. Some of that is invisible. */
const isNumberLike = (text: string) => /\d/.test(text) && /^[\d\s+().\u200B-\u2069-]+$/.test(text);

/** Only the whole text tells a number from an email address, which may start with one. */
export function identifierIn(text: string): Identifier {
  const isMobile = isNumberLike(text);
  return { identifier: isMobile ? writtenNumber(text) : text.trim(), isMobile };
}

/** Returns the error message, or "" if the identifier is valid. */
export function faultOf(text: string): string {
  const { identifier, isMobile } = identifierIn(text);
  return handleIdentifierValidation(identifier, isMobile);
}

/** A field, and whether it was valid when the user left it. */
export type Field = {
  text: string;
  /** Null if not validated yet, "" if valid, and otherwise the error message. */
  errorText: string | null;
};
export const NO_IDENTIFIER: Field = { text: '', errorText: null };

/** An error stays until the text is valid. */
export function identifierTyped({ errorText }: Field, typed: string): Field {
  const text = withPlainDigits(typed).trim();
  return text ? { text, errorText: errorText && faultOf(text) } : NO_IDENTIFIER;
}

export const identifierLeft = (field: Field): Field =>
  field.text ? { ...field, errorText: faultOf(field.text) } : field;

/** Users can continue with an unfinished email address, but a number needs its ten digits. */
export function canContinueWith({ text, errorText }: Field): boolean {
  const { identifier, isMobile } = identifierIn(text);
  return !errorText && identifier.length >= (isMobile ? 10 : 1);
}
