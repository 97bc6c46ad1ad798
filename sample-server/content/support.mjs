/** URLs of pages outside the app, and the oldest version of the app that is still supported. */
export const supportRoutes = {
  'GET content/v2.1/mobile/footer': () => ({
    results: [
      {
        FAQ: '/site/faq',
        ABOUT_US: '/site/about',
        PRIVACY_POLICY: '/site/privacy',
        TERMS_OF_USE: '/site/terms',
        CONTACT_US: '/site/contact',
        SUBSCRIBER_AGREEMENT: '/site/agreement',
        SHARE_APPSTORE: '/store/ios',
        SHARE_PLAYSTORE: '/store/android',
      },
    ],
  }),
  'GET content/v3/mobile/version': () => ({
    result: [
      {
        version: '0.20.0',
        type: 'force_upgrade_minimum_version',
        message: 'Please update the app to continue.',
      },
    ],
  }),
};
