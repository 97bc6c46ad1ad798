import { createId } from './random.mjs';
import { slugify } from './slugs.mjs';
import { toProviderRecord, findService } from './services.mjs';
import { isInPlans, titles } from './titles.mjs';

/** In descriptions, {services} and {languages} become counts, such as "two services" and "ten languages". */
const PLANS = [
  {
    plan_code: 'strimzo_one',
    name: 'Strimzo One',
    description: 'Free for a month: {services} to start with',
    price: 0,
    months: 1,
    free_plan: true,
    free_for: 'for 30 days',
    services: ['ShortsTV'],
  },
  {
    plan_code: 'strimzo_mini',
    name: 'Mini Pack',
    description: '{services} for a year of weekends',
    price: 499,
    discountedPrice: 349,
    months: 12,
    services: ['ZEE5', 'Dust'],
  },
  {
    plan_code: 'strimzo_plus',
    name: 'Plus Pack',
    description: 'Films, series and documentaries in {languages}',
    price: 1199,
    discountedPrice: 799,
    months: 12,
    recommended_plan: true,
    services: ['ZEE5', 'Dust', 'Sun NXT', 'DocuBay', 'ShemarooMe', 'Curiosity Stream'],
  },
  {
    plan_code: 'strimzo_sports',
    name: 'Stadium Pack',
    description: 'Live matches and everything around them',
    price: 1499,
    discountedPrice: 999,
    months: 12,
    services: ['SonyLIV', 'Fuse+'],
  },
  {
    plan_code: 'strimzo_max',
    name: 'Max Pack',
    description: '{services}, one bill',
    price: 2999,
    discountedPrice: 1799,
    months: 12,
    services: [
      'SonyLIV',
      'ZEE5',
      'Sun NXT',
      'Lionsgate Play',
      'ShemarooMe',
      'DocuBay',
      'Curiosity Stream',
      'ShortsTV',
      'Fuse+',
      'Dust',
      'Hallmark Movies Now',
      'Tastemade+',
    ],
  },
];

const NUMBER_WORDS = 'no one two three four five six seven eight nine ten eleven twelve'.split(' ');
const formatCount = (list, noun) =>
  `${NUMBER_WORDS[list.length] ?? list.length} ${noun}${list.length === 1 ? '' : 's'}`;

const MAX_CATALOG_IMAGES = 5;

export const plans = PLANS.map(({ services, months, discountedPrice, description, ...plan }) => {
  const id = createId('plan', plan.plan_code);
  const includedTitles = titles.filter(
    (title) => isInPlans(title) && services.includes(title.where_to_watch[0].provider.name),
  );
  const languages = [...new Set(includedTitles.map((title) => title.primary_language.name))];
  const text = description
    .replace('{services}', formatCount(services, 'service'))
    .replace('{languages}', formatCount(languages, 'language'));
  const price_after_discount = discountedPrice ?? plan.price;
  return {
    _id: id,
    id,
    product_id: `com.strimzo.${plan.plan_code}`,
    free_plan: false,
    recommended_plan: false,
    currency_symbol: '₹',
    duration: months === 1 ? '1 month' : `${months} months`,
    discount: plan.price - price_after_discount,
    plan_discount: {
      actual_price: plan.price,
      discount_value: plan.price - price_after_discount,
      price_after_discount,
      coupon_discount: 0,
      promo_discount: plan.price - price_after_discount,
    },
    providers: services.map((name) => toProviderRecord(findService(name))),
    catalog_images: includedTitles.slice(0, MAX_CATALOG_IMAGES).map(({ name }) => ({
      image: { image_url: `/images/slides/${slugify(name)}.webp` },
    })),
    subscription_plan_background_image: [{ image_url: `/images/plans/${plan.plan_code}.webp` }],
    ...plan,
    description: text[0].toUpperCase() + text.slice(1),
  };
});

export const findPlan = (code) => plans.find((plan) => plan.plan_code === code);

export const largestPlan = plans.reduce((largest, plan) =>
  plan.providers.length > largest.providers.length ? plan : largest,
);
