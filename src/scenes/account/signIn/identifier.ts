import { withPlainDigits } from '@/utils/digits';
import { handleIdentifierValidation } from '@/utils/formValidators';
import { writtenNumber } from '../kit/phoneNumbers';

/** What somebody is known by: an e-mail address, or a mobile number of ten digits. */
type Identifier = { identifier: string; isMobile: boolean };

/** Digits, and whatever people and their phones put between them. Some of it is invisible. */
const isNumberLike = (text: string) => /\d/.test(text) && /^[\d\s+().\u200B-\u2069-]+$/.test(text);

/** Only a whole text tells a number from an address, which can begin with one. */
export function identifierIn(text: string): Identifier {
  const isMobile = isNumberLike(text);
  return { identifier: isMobile ? writtenNumber(text) : text.trim(), isMobile };
}

/** What is wrong with it; "" for nothing. */
export function faultOf(text: string): string {
  const { identifier, isMobile } = identifierIn(text);
  return handleIdentifierValidation(identifier, isMobile);
}

/** A field and how it was judged when somebody left it. */
export type Field = {
  text: string;
  /** Not yet (null), good (""), or a message. */
  errorText: string | null;
};
export const NO_IDENTIFIER: Field = { text: '', errorText: null };

/** A message stays until the text is right. */
export function identifierTyped({ errorText }: Field, typed: string): Field {
  const text = withPlainDigits(typed).trim();
  return text ? { text, errorText: errorText && faultOf(text) } : NO_IDENTIFIER;
}

export const identifierLeft = (field: Field): Field =>
  field.text ? { ...field, errorText: faultOf(field.text) } : field;

/** Nobody is stopped while they type an address, and a number needs its ten digits. */
export function canContinueWith({ text, errorText }: Field): boolean {
  const { identifier, isMobile } = identifierIn(text);
  return !errorText && identifier.length >= (isMobile ? 10 : 1);
}
