// Metro only inlines environment variables whose full name is in the code, so don't assemble the names from parts.

/** Resolves a URL that starts with "/" against the page's origin or, on phones, the server address. */
export function resolveUrl(value = ''): string {
  if (!value.startsWith('/')) return value;
  const server = globalThis.location?.origin ?? process.env.EXPO_PUBLIC_SERVER_ADDRESS ?? '';
  return server.replace(/\/$/, '') + value;
}

const resolveBaseUrl = (value?: string) => resolveUrl(value).replace(/\/+$/, '');

/** This build's settings, which are documented in `.env`. Callers rely on whether each URL ends with a slash. */
export const config = {
  APP_ENVIRONMENT: process.env.EXPO_PUBLIC_APP_ENVIRONMENT ?? '',

  APP_API_URL: `${resolveBaseUrl(process.env.EXPO_PUBLIC_APP_API_URL)}/`,
  SSO_API_URL: resolveBaseUrl(process.env.EXPO_PUBLIC_SSO_API_URL),
  RECOMMENDATION_API_URL: resolveBaseUrl(process.env.EXPO_PUBLIC_RECOMMENDATION_API_URL),
  SUBSCRIPTION_API_URL: resolveBaseUrl(process.env.EXPO_PUBLIC_SUBSCRIPTION_API_URL),
  GEO_LOCATION_URL: resolveUrl(process.env.EXPO_PUBLIC_GEO_LOCATION_URL),
  IMAGE_HOST_URL: `${resolveBaseUrl(process.env.EXPO_PUBLIC_IMAGE_HOST_URL)}/`,

  MOBILE_SECRET_KEY: process.env.EXPO_PUBLIC_MOBILE_SECRET_KEY ?? '',
  MOBILE_SECRET_KEY_SEARCH_API: process.env.EXPO_PUBLIC_MOBILE_SECRET_KEY_SEARCH_API ?? '',
  ARTICLE_API_TOKEN: process.env.EXPO_PUBLIC_ARTICLE_API_TOKEN ?? '',
  GEO_LOCATION_KEY: process.env.EXPO_PUBLIC_GEO_LOCATION_KEY ?? '',
  SSO_REFERRER: process.env.EXPO_PUBLIC_SSO_REFERRER ?? '',
  SECRET_KEY: process.env.EXPO_PUBLIC_SECRET_KEY ?? '',

  WEB_APP_BASE_URL: resolveBaseUrl(process.env.EXPO_PUBLIC_WEB_APP_BASE_URL),
  WEB_APP_BASE_URL_SUBS: resolveBaseUrl(process.env.EXPO_PUBLIC_WEB_APP_BASE_URL_SUBS),
  WEB_SITE_ROOT: `${resolveBaseUrl(process.env.EXPO_PUBLIC_WEB_SITE_ROOT)}/`,
  WEB_SITE_DOMAIN: process.env.EXPO_PUBLIC_WEB_SITE_DOMAIN ?? '',
  /** Empty if there is no staging site. */
  STAGING_WEB_SITE_URL: process.env.EXPO_PUBLIC_STAGING_WEB_SITE_URL ?? '',

  PLAY_STORE_URL: resolveUrl(process.env.EXPO_PUBLIC_PLAY_STORE_URL),
  APP_STORE_URL: resolveUrl(process.env.EXPO_PUBLIC_APP_STORE_URL),
  APP_DOWNLOAD_URL: resolveUrl(process.env.EXPO_PUBLIC_APP_DOWNLOAD_URL),
  ZEE5_STORE_URL: resolveUrl(process.env.EXPO_PUBLIC_ZEE5_STORE_URL),
  SONYLIV_STORE_URL: resolveUrl(process.env.EXPO_PUBLIC_SONYLIV_STORE_URL),
  SUN_NXT_STORE_URL: resolveUrl(process.env.EXPO_PUBLIC_SUN_NXT_STORE_URL),
  SUPPORT_EMAIL: process.env.EXPO_PUBLIC_SUPPORT_EMAIL ?? '',

  LIONSGATE_LICENSE_URL: resolveUrl(process.env.EXPO_PUBLIC_LIONSGATE_LICENSE_URL),
  LIONSGATE_CERTIFICATE_URL: resolveUrl(process.env.EXPO_PUBLIC_LIONSGATE_CERTIFICATE_URL),

  RAZORPAY_KEY: process.env.EXPO_PUBLIC_RAZORPAY_KEY ?? '',
  RAZORPAY_PRODUCT_ID: process.env.EXPO_PUBLIC_RAZORPAY_PRODUCT_ID ?? '',
  QUILL_ORGID: process.env.EXPO_PUBLIC_QUILL_ORGID ?? '',
  GOOGLE_WEBCLIENT_ID: process.env.EXPO_PUBLIC_GOOGLE_WEBCLIENT_ID ?? '',
  MOENGAGE_APP_ID: process.env.EXPO_PUBLIC_MOENGAGE_APP_ID ?? '',
  APPSFLYER_DEV_KEY: process.env.EXPO_PUBLIC_APPSFLYER_DEV_KEY ?? '',
  APPSFLYER_APP_ID: process.env.EXPO_PUBLIC_APPSFLYER_APP_ID ?? '',
  SMARTLOOK_KEY: process.env.EXPO_PUBLIC_SMARTLOOK_KEY ?? '',

  AD_NETWORK_CODE: process.env.EXPO_PUBLIC_AD_NETWORK_CODE ?? '',
  AD_APP_WORD: process.env.EXPO_PUBLIC_AD_APP_WORD ?? '',
};
