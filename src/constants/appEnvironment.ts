export const APP_ENVIRONMENT = {
  PRODUCTION: 'PRODUCTION',
} as const;
