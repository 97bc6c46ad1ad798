import { largestPlan, findPlan } from './plans.mjs';
import { createId } from './random.mjs';

const PLUS_PACK = findPlan('strimzo_plus');

/** Carousel slides that advertise something. `cta_mobile` is the page or the plan that a tap opens. */
export const banners = [
  {
    name: 'Monsoon Offer',
    banner_type: 'subscription',
    custom_text: largestPlan.description,
    custom_cta_text: 'See plans',
    cta_mobile: '/plans',
  },
  {
    name: PLUS_PACK.name,
    banner_type: 'subscription',
    custom_text: PLUS_PACK.description,
    custom_cta_text: 'Get Plus',
    cta_mobile: PLUS_PACK.plan_code,
  },
  {
    name: 'Quiz Night',
    banner_type: 'editorial',
    custom_text: 'Ten stills, ten seconds for each',
    custom_cta_text: 'Play the quiz',
    cta_mobile: '/site/quiz/ten-stills',
  },
].map((banner, index) => ({
  _id: createId('banner', banner.name),
  images: [`/images/banners/${index + 1}.webp`],
  ...banner,
}));
