import { toAsciiDigits } from '@/utils/digits';
import { handleIdentifierValidation } from '@/utils/formValidators';
import { parsePhoneNumber } from '../shared/phoneNumbers';

type ParsedIdentifier = {
  /** An email address, or a mobile number without its country code. */
  identifier: string;
  isMobile: boolean;
};

/** Allows the separators that users type, and the invisible characters that phones add to copied numbers. */
const looksLikePhoneNumber = (text: string) => /\d/.test(text) && /^[\d\s+().\u200B-\u2069-]+$/.test(text);

/** The whole text must look like a phone number, because an email address may start with one. */
export function parseIdentifier(text: string): ParsedIdentifier {
  const isMobile = looksLikePhoneNumber(text);
  return { identifier: isMobile ? parsePhoneNumber(text) : text.trim(), isMobile };
}

/** Returns the error message, or "" if the identifier is valid. */
export function getIdentifierError(text: string): string {
  const { identifier, isMobile } = parseIdentifier(text);
  return handleIdentifierValidation(identifier, isMobile);
}

type FormField = {
  text: string;
  /** Null if not validated yet, "" if valid, and otherwise the error message. */
  errorText: string | null;
};
export const EMPTY_FIELD: FormField = { text: '', errorText: null };

/** While the user types, the text is only validated if the field already shows an error. */
export function updateIdentifier({ errorText }: FormField, typed: string): FormField {
  const text = toAsciiDigits(typed).trim();
  return text ? { text, errorText: errorText && getIdentifierError(text) } : EMPTY_FIELD;
}

export const validateIdentifierOnBlur = (field: FormField): FormField =>
  field.text ? { ...field, errorText: getIdentifierError(field.text) } : field;

/** Users can continue with an unfinished email address, but a number needs all ten digits. */
export function canContinueWith({ text, errorText }: FormField): boolean {
  const { identifier, isMobile } = parseIdentifier(text);
  return !errorText && identifier.length >= (isMobile ? 10 : 1);
}
