/** `KXSSO` is our own sign-on server. */
export const LOGIN_TYPE = {
  FACEBOOK: 'FACEBOOK',
  GOOGLE: 'GOOGLE',
  APPLE: 'APPLE',
  KXSSO: 'KXSSO',
} as const;
