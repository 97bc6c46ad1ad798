import { expect, test } from 'vitest';
import { getBannerTarget, getSlideImage } from './bannerSlides';

const STAGING = 'https://staging.strimzo.example';
const plans = [
  { plan_code: 'mini', name: 'Mini' },
  { plan_code: 'plus', name: 'Plus' },
  { plan_code: 'plus', name: 'Plus again' },
];
const plansPage = { kind: 'plans' };

test.each([
  [`${STAGING}/movie/orbit-for-two/42`, { kind: 'title', seoKey: 'orbit-for-two/42' }],
  [`${STAGING}/movie/the-review/7`, { kind: 'title', seoKey: 'the-review/7' }],
  ['/plans', plansPage],
  ['https://strimzo.example/quiz/stills', { kind: 'article', link: 'https://strimzo.example/quiz/stills' }],
  ['/site/news/rain', { kind: 'article', link: '/site/news/rain' }],
  ['plus', { kind: 'plan', plan: plans[1] }],
  ['/Plans', plansPage],
  ['unknown', plansPage],
  ['', plansPage],
])('a banner with the link "%s" leads to %j', (link, target) =>
  expect(getBannerTarget(link, plans, STAGING)).toEqual(target),
);

test('a banner leads to a plan or the list of plans if there is no staging site', () => {
  expect(getBannerTarget('plus', plans, '')).toEqual({ kind: 'plan', plan: plans[1] });
  expect(getBannerTarget('', [{ name: 'A plan without a code' }], '')).toEqual(plansPage);
});

test.each([
  ['its wide poster', { sub_posters: [{ image_url: 'wide' }], backdrops: [{ url: 'backdrop' }] }, 'wide'],
  [
    'its backdrop if the wide poster has no URL',
    { sub_posters: [{ image_url: '' }], backdrops: [{ url: 'backdrop' }], posters: ['poster'] },
    'backdrop',
  ],
  ['its poster if there is no wider image', { backdrops: [], posters: ['poster'] }, 'poster'],
  ['no image if it has none', {}, undefined],
])('the slide of a match shows %s', (_case, sport, image) =>
  expect(getSlideImage({ content_type: 'sport', sport })).toBe(image),
);
