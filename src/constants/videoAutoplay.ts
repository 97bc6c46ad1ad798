export const VIDEO_AUTOPLAY = {
  WIFI_ONLY: 'WIFI_ONLY',
  WIFI_AND_4G_3G: 'WIFI_AND_4G_3G',
} as const;
