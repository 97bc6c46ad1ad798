/** The keys under which Home saves its widgets and their titles. */
export const ASYNC_STORAGE_KEYS = {
  HOME_WIDGETS: 'HOME_WIDGETS',
  /** Followed by the name of the section. */
  HOME_WIDGETS_SECTION: 'HOME_WIDGETS_',
} as const;

/** The signed-in user and their token. On phones, this entry is in secure storage. */
export const SIGN_IN_KEY = 'AUTH_DATA_STORAGE_KEY';
