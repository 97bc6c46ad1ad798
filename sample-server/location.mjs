/** Tells the app where the phone is, and whether it may sell plans there. */
export const locationRoutes = {
  'GET geo': () => ({ region: 'KA', regionName: 'Karnataka', country: 'India', countryCode: 'IN' }),
  'GET subscription/api/v2.1/web/plansubscribe/geoLocationCheck': () => ({
    data: { planPurchaseAllowed: true, message: '' },
  }),
};
