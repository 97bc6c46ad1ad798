/** The value of `config.APP_ENVIRONMENT` in production builds. */
export const APP_ENVIRONMENT = {
  PRODUCTION: 'PRODUCTION',
} as const;
