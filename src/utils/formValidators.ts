// Validators for form input. Those named `handle...` return an error message, or "" for valid input. `handelPassword`
// only returns whether the password is strong.

/** Whether every part between dots and hyphens matches the pattern. */
const hasValidParts = (text: string, pattern = /^\w+$/) =>
  text.split(/[.-]/).every((part) => pattern.test(part));

export function isEmailAddressValid(text: string): boolean {
  // Check each part, because a single regex could take minutes for a long input.
  const [local, domain, ...extraParts] = text.split('@');
  if (domain === undefined || extraParts.length > 0) return false;
  return hasValidParts(local, /^[\w+]+$/) && hasValidParts(domain) && /\.\w{2,}$/.test(domain);
}

export const isPasswordValid = (text: string): boolean => text.length >= 8;
/** Only checks the length, because the sign-in form has already removed everything but the digits. */
const isMobileNumberValid = (text: string) => text.length === 10;

// Despite their names, `isNumber`, `isLowerCase`, `isCapital` and `isSpecialCharacters` only check whether the text
// contains such a character.
export const isNumber = (text: string): boolean => /\d/.test(text);
export const isOnlyNumber = (text: string): boolean => /^\d+$/.test(text);
export const isLowerCase = (text: string): boolean => /[a-z]/.test(text);
export const isCapital = (text: string): boolean => /[A-Z]/.test(text);
export const isSpecialCharacters = (text: string): boolean => /[-!$%^&*()_+|~=`{}[\]:;<>?,.@#]/.test(text);
export const checkTextForAlphaNumeric = (text: string): boolean => /^[A-Za-z\d]+$/.test(text);

/** Whether the password is strong. Characters outside this set, such as "]", aren't allowed. */
export const handelPassword = (text: string): boolean =>
  isPasswordValid(text) &&
  /^[A-Za-z\d\-!$%^&*()_+|~=`{}[:;<>?,.@#]+$/.test(text) &&
  isCapital(text) &&
  isNumber(text) &&
  isSpecialCharacters(text);

type Validator = (text: string) => string;

const createValidator =
  (emptyMessage: string, isValid: (text: string) => boolean, invalidMessage: string): Validator =>
  (text) =>
    text === '' ? emptyMessage : isValid(text) ? '' : invalidMessage;

const MISSING_PASSWORD_MESSAGE = 'Please enter a password';
export const INVALID_PASSWORD_MESSAGE = 'Invalid password/OTP. Please try again';

export const handleMobileNumberValidation = createValidator(
  'Please enter a mobile number',
  isMobileNumberValid,
  'Invalid mobile number. Please try again',
);
export const handleEmailValidation = createValidator(
  'Please enter a email or mobile number',
  isEmailAddressValid,
  'Invalid email id. Please try again',
);
const handlePasswordValidation = createValidator(
  MISSING_PASSWORD_MESSAGE,
  isPasswordValid,
  INVALID_PASSWORD_MESSAGE,
);
/** Accepts shorter input, because the same field also takes one-time codes. */
export const handleSignInPasswordValidation = createValidator(
  MISSING_PASSWORD_MESSAGE,
  (text) => text.length >= 6,
  INVALID_PASSWORD_MESSAGE,
);
export const handleCreatePasswordValidation = createValidator(
  MISSING_PASSWORD_MESSAGE,
  handelPassword,
  'Invalid password. Please try again',
);

export function handleConfirmPasswordValidation(password: string, confirmation: string): string {
  if (!password) return MISSING_PASSWORD_MESSAGE;
  if (!confirmation) return 'Please enter a confirm password';
  return password === confirmation ? '' : 'Password should be same as new password';
}

export const handleIdentifierValidation = (text: string, isMobile: boolean): string =>
  isMobile ? handleMobileNumberValidation(text) : handleEmailValidation(text);

/** Returns the message for the first invalid field, because the form shows one message at a time. */
export const handleResetFormValidation = (password: string, confirmation: string): string =>
  handlePasswordValidation(password) || handleConfirmPasswordValidation(password, confirmation);
