import { largestPlan, findPlan } from './plans.mjs';
import { createId } from './random.mjs';

const PLUS_PACK = findPlan('strimzo_plus');

/** Carousel slides that advertise something. `cta_mobile` is the page or the plan that a tap opens. */
export const banners = [
  ['Monsoon Offer', 'subscription', largestPlan.description, 'See plans', '/plans'],
  [PLUS_PACK.name, 'subscription', PLUS_PACK.description, 'Get Plus', PLUS_PACK.plan_code],
  ['Quiz Night', 'editorial', 'Ten stills, ten seconds for each', 'Play the quiz', '/site/quiz/ten-stills'],
].map(([name, banner_type, custom_text, custom_cta_text, cta_mobile], index) => ({
  _id: createId('banner', name),
  name,
  banner_type,
  images: [`/images/banners/${index + 1}.webp`],
  custom_text,
  custom_cta_text,
  cta_mobile,
}));
