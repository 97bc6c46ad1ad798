import { config } from '@/platform/config';
import { IMAGES } from '@/theme/images';

const createForYouAdUnit = (id: number, slot: string) => {
  const getUnitPath = (group: string, name: string) =>
    `/${config.AD_NETWORK_CODE}/${config.AD_APP_WORD}${group}/${config.AD_APP_WORD}${name}${slot}`;
  return {
    id,
    iOSAdCode: getUnitPath('_iPhoneapp_ForYou', '_iOS_APP_ForYou_Mrec_'),
    androidAdCode: getUnitPath('_AndroidAPP_FORYOU', '_APP_AOS_FORYOU_Mrec_'),
  };
};

export const FOR_YOU_AD_UNITS = [
  createForYouAdUnit(1, '1'),
  createForYouAdUnit(2, '2'),
  createForYouAdUnit(3, '3'),
  createForYouAdUnit(4, '4'),
  createForYouAdUnit(5, '5'),
  createForYouAdUnit(6, 'INF'),
];

/** The ID of the only promotion that `FeedRow` can render. No feed contains it at the moment. */
export const RATE_TO_CURATE_ID = 1;

/** These replace some ads in a guest's feed, but aren't shown: `FeedRow` only renders `RATE_TO_CURATE_ID`. */
export const FOR_YOU_PROMO_CARDS = [
  {
    id: 2,
    adImage: IMAGES.circle_add_to_wl,
    title: 'Sign Up',
    content: 'Take your watchlist wherever you go',
    buttonName: 'Create Account',
    navigation: '',
  },
];
