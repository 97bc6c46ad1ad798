import { config } from '@/platform/config';
import { platformName } from '@/platform/platformName';
import { encodeUrl } from '@/utils/encode';
import { longRandomId, randomId } from '@/utils/randomId';

const api = (path: string) => config.APP_API_URL + path;

/** URLs for requests that set their own headers. Strings keep their random number until the app restarts. */
export const constUrls = {
  subscribeplan: api('v4.1/web/plansubscribe/subscribeplan'),
  subscribeplancallback: api('v4.1/web/plansubscribe/subscribeplancallback'),
  getProvider: api('v3.1/mobile/provider/'),
  getVersion: api('v3/mobile/version'),
  /** Checks whether the server is up, as there is always at least one genre. */
  getAnyGenre: api('v3/mobile/genre?limit=1'),
  freePack: api('v4.1/mobile/ott-trial'),
  upgradePlanApple: api('v2.1/web/upgradeplan/apple'),
  applepaysubscribe: api('v4.1/web/plansubscribe/applepaysubscribe'),
  /** The suffix is a ready-made query, such as "?provider=7". */
  getPlans: (suffix = '') => api(`v2.1/web/subscriptionplans/getplans${suffix}`),
  postVideoPlayerReport: api('v4.1/web/videoplayer/report'),
  logOut: api('v3/mobile/user/auth/logout'),
  logoutWeb: api('v3/web/user/auth/logout'),
  newRelease: api('v3.1/mobile/new-release/'),
  articles: (article: string, kind: string) =>
    api(encodeUrl`v3.1/web/article?article=${article}&content_type=${kind}`),
  applyCoupon: api('v3.1/mobile/coupon/apply'),
  getRanking: (section: string) =>
    api(
      encodeUrl`v2.1/mobile/ranking/?module_name=Home&platform=${platformName()}&section=${section}&language=&randomId=${randomId()}`,
    ),
  videoplayer_URL: api('v2.1/mobile/videoplayer'),
  videoplayer_URLV: api('v4.1/mobile/videoplayer'),
  getusersubscription: api(`v4.1/mobile/plansubscribe/getusersubscription?randomId=${longRandomId()}`),
  getusersubscriptionproviders: api(
    `v2.1/mobile/plansubscribe/getusersubscriptionproviders?randomId=${randomId()}`,
  ),
  cancelsubscription: api(`v4.1/web/plansubscribe/cancelsubscription?randomId=${randomId()}`),
  /** The suffix is a ready-made path, such as "/progress". */
  mediaprogress: (suffix: string) => api(`v3.1/mobile/mediaprogress${suffix}`),
  mediaProgressV2: (titleId: string, type: string) =>
    api(encodeUrl`v2.1/mobile/mediaprogress/similar?strimzo_id=${titleId}&type=${type}`),
  /** Events that the server itself counts. */
  countedEvents: (verb: 'create' | 'update') => api(`v2.1/web/analytics/events/${verb}`),
  productInfo: api('v4.1/mobile/deleteuser/products'),
  feedbackInfo: api('v4.1/mobile/deleteuser/feedback'),
  deleteAccountOtp: api('v4.1/mobile/deleteuser/generateOtp'),
  verifyDeleteFromOtp: api('v4.1/mobile/deleteuser/verifyOtp'),
  providerwidget: api(`v2.1/mobile/widget/providerwidget?randomId=${randomId()}`),
  providerwidgetranking: api(`v2.1/mobile/ranking/providerwidgetranking?randomId=${randomId()}`),
  getDevices: api(`v2.1/web/devices/get?randomId=${randomId()}`),
};
