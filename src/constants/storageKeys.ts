export const ASYNC_STORAGE_KEYS = {
  HOME_WIDGETS: 'HOME_WIDGETS',
  HOME_WIDGETS_SECTION: 'HOME_WIDGETS_',
} as const;

/** The signed-in user and their token. On a phone, no other key of the storage lies in the protected store. */
export const SIGN_IN_KEY = 'AUTH_DATA_STORAGE_KEY';
