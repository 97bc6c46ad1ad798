// Validators for form input. Those named `handle...` return an error message, or "" for valid input.

/** Groups of word characters, separated by single dots and hyphens. */
const isAddressPart = (text: string, piece = /^\w+$/) => text.split(/[.-]/).every((part) => piece.test(part));

export function isEmailAddressValid(text: string): boolean {
  // Checked in parts, because a single regex for all of it could take minutes on long input.
  const [local, domain, ...more] = text.split('@');
  if (domain === undefined || more.length > 0) return false;
  return isAddressPart(local, /^[\w+]+$/) && isAddressPart(domain) && /\.\w{2,}$/.test(domain);
}

export const isPasswordValid = (text: string): boolean => text.length >= 8;
const isMobileNumberValid = (text: string) => text.length === 10;
export const isNumber = (text: string): boolean => /\d/.test(text);
export const isOnlyNumber = (text: string): boolean => /^\d+$/.test(text);
export const isLowerCase = (text: string): boolean => /[a-z]/.test(text);
export const isCapital = (text: string): boolean => /[A-Z]/.test(text);
export const isSpecialCharacters = (text: string): boolean => /[-!$%^&*()_+|~=`{}[\]:;<>?,.@#]/.test(text);
export const checkTextForAlphaNumeric = (text: string): boolean => /^[A-Za-z\d]+$/.test(text);

/** Whether a password is strong. It can't contain characters outside this set, such as "]". */
export const handelPassword = (text: string): boolean =>
  isPasswordValid(text) &&
  /^[A-Za-z\d\-!$%^&*()_+|~=`{}[:;<>?,.@#]+$/.test(text) &&
  isCapital(text) &&
  isNumber(text) &&
  isSpecialCharacters(text);

type Check = (text: string) => string;

const check =
  (whenEmpty: string, isGood: (text: string) => boolean, whenBad: string): Check =>
  (text) =>
    text === '' ? whenEmpty : isGood(text) ? '' : whenBad;

const NO_PASSWORD = 'Please enter a password';
export const BAD_PASSWORD = 'Invalid password/OTP. Please try again';

export const handleMobileNumberValidation = check(
  'Please enter a mobile number',
  isMobileNumberValid,
  'Invalid mobile number. Please try again',
);
export const handleEmailValidation = check(
  'Please enter a email or mobile number',
  isEmailAddressValid,
  'Invalid email id. Please try again',
);
const handlePasswordValidation = check(NO_PASSWORD, isPasswordValid, BAD_PASSWORD);
/** Accepts shorter input, because the same field also takes one-time codes. */
export const handleSignInPasswordValidation = check(NO_PASSWORD, (text) => text.length >= 6, BAD_PASSWORD);
export const handleCreatePasswordValidation = check(
  NO_PASSWORD,
  handelPassword,
  'Invalid password. Please try again',
);

export function handleConfirmPasswordValidation(password: string, confirmation: string): string {
  if (!password) return NO_PASSWORD;
  if (!confirmation) return 'Please enter a confirm password';
  return password === confirmation ? '' : 'Password should be same as new password';
}

// Forms show one message at a time, from the first invalid field.

/** Users sign in with a mobile number or an email address. */
export const handleIdentifierValidation = (text: string, isMobile: boolean): string =>
  isMobile ? handleMobileNumberValidation(text) : handleEmailValidation(text);

export const handleResetFormValidation = (password: string, confirmation: string): string =>
  handlePasswordValidation(password) || handleConfirmPasswordValidation(password, confirmation);
