import { idFor } from './random.mjs';

/** Slides of the carousel that advertise rather than show a title; `cta_mobile` decides where a tap leads. */
export const banners = [
  ['Monsoon Offer', 'subscription', 'Twelve services, one umbrella', 'See plans', '/plans'],
  [
    'Plus Pack',
    'subscription',
    'Films, series and documentaries in nine languages',
    'Get Plus',
    'strimzo_plus',
  ],
  [
    'Quiz Night',
    'editorial',
    'Ten stills, ten seconds. Who are you up against?',
    'Play the quiz',
    '/site/quiz/ten-stills',
  ],
].map(([name, banner_type, custom_text, custom_cta_text, cta_mobile], index) => ({
  _id: idFor('banner', name),
  name,
  banner_type,
  images: [`/images/banners/${index + 1}.webp`],
  custom_text,
  custom_cta_text,
  cta_mobile,
}));
