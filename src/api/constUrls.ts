import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';
import { buildUrl } from '@/utils/buildUrl';
import { longRandomId, randomId } from '@/utils/randomId';

const getContentUrl = (path: string) => config.APP_API_URL + path;

/**
 * URLs for requests that bypass `corvidApi`, and so don't get its headers. The random numbers in some URLs bypass
 * caches. Most of them only change when the app restarts, but `getRanking` creates a new one for each call.
 */
export const constUrls = {
  subscribeplan: getContentUrl('v4.1/web/plansubscribe/subscribeplan'),
  subscribeplancallback: getContentUrl('v4.1/web/plansubscribe/subscribeplancallback'),
  getProvider: getContentUrl('v3.1/mobile/provider/'),
  getVersion: getContentUrl('v3/mobile/version'),
  /** For checking whether the server is up: if it is, it always returns a genre. */
  healthCheck: getContentUrl('v3/mobile/genre?limit=1'),
  freePack: getContentUrl('v4.1/mobile/ott-trial'),
  upgradePlanApple: getContentUrl('v2.1/web/upgradeplan/apple'),
  applepaysubscribe: getContentUrl('v4.1/web/plansubscribe/applepaysubscribe'),
  /** The suffix is a ready-made query, such as "?provider=7". */
  getPlans: (suffix = '') => getContentUrl(`v2.1/web/subscriptionplans/getplans${suffix}`),
  postVideoPlayerReport: getContentUrl('v4.1/web/videoplayer/report'),
  logOut: getContentUrl('v3/mobile/user/auth/logout'),
  logoutWeb: getContentUrl('v3/web/user/auth/logout'),
  newRelease: getContentUrl('v3.1/mobile/new-release/'),
  articles: (article: string, contentType: string) =>
    getContentUrl(buildUrl`v3.1/web/article?article=${article}&content_type=${contentType}`),
  applyCoupon: getContentUrl('v3.1/mobile/coupon/apply'),
  getRanking: (section: string) =>
    getContentUrl(
      buildUrl`v2.1/mobile/ranking/?module_name=Home&platform=${platformName()}&section=${section}&language=&randomId=${randomId()}`,
    ),
  videoplayer_URL: getContentUrl('v2.1/mobile/videoplayer'),
  videoplayer_URLV: getContentUrl('v4.1/mobile/videoplayer'),
  getusersubscription: getContentUrl(
    `v4.1/mobile/plansubscribe/getusersubscription?randomId=${longRandomId()}`,
  ),
  getusersubscriptionproviders: getContentUrl(
    `v2.1/mobile/plansubscribe/getusersubscriptionproviders?randomId=${randomId()}`,
  ),
  cancelsubscription: getContentUrl(`v4.1/web/plansubscribe/cancelsubscription?randomId=${randomId()}`),
  /** The suffix is a ready-made path, such as "/progress". */
  mediaprogress: (suffix: string) => getContentUrl(`v3.1/mobile/mediaprogress${suffix}`),
  mediaProgressV2: (titleId: string, type: string) =>
    getContentUrl(buildUrl`v2.1/mobile/mediaprogress/similar?strimzo_id=${titleId}&type=${type}`),
  /** For events that the server counts, such as opening a title. */
  countedEvents: (operation: 'create' | 'update') => getContentUrl(`v2.1/web/analytics/events/${operation}`),
  productInfo: getContentUrl('v4.1/mobile/deleteuser/products'),
  feedbackInfo: getContentUrl('v4.1/mobile/deleteuser/feedback'),
  deleteAccountOtp: getContentUrl('v4.1/mobile/deleteuser/generateOtp'),
  verifyDeleteFromOtp: getContentUrl('v4.1/mobile/deleteuser/verifyOtp'),
  providerwidget: getContentUrl(`v2.1/mobile/widget/providerwidget?randomId=${randomId()}`),
  providerwidgetranking: getContentUrl(`v2.1/mobile/ranking/providerwidgetranking?randomId=${randomId()}`),
  getDevices: getContentUrl(`v2.1/web/devices/get?randomId=${randomId()}`),
};
