export const ASYNC_STORAGE_KEYS = {
  HOME_WIDGETS: 'HOME_WIDGETS',
  HOME_WIDGETS_SECTION: 'HOME_WIDGETS_',
} as const;

/** The signed-in user and their token. On phones, this is the only key in protected storage. */
export const SIGN_IN_KEY = 'AUTH_DATA_STORAGE_KEY';
