import { expect, test } from 'vitest';
import { getBannerTarget, getSlideImage } from './slides';

const STAGING = 'https://staging.strimzo.example';
const plans = [
  { plan_code: 'mini', name: 'Mini' },
  { plan_code: 'plus', name: 'Plus' },
  { plan_code: 'plus', name: 'Plus again' },
];
const plansPage = { kind: 'plans' };

test.each([
  [`${STAGING}/movie/orbit-for-two/42`, 'the title', { kind: 'title', seoKey: 'orbit-for-two/42' }],
  [`${STAGING}/movie/the-review/7`, 'the title', { kind: 'title', seoKey: 'the-review/7' }],
  ['/plans', 'the list of plans', plansPage],
  [
    'https://strimzo.example/quiz/stills',
    'the article',
    { kind: 'article', link: 'https://strimzo.example/quiz/stills' },
  ],
  ['/site/news/rain', 'the article', { kind: 'article', link: '/site/news/rain' }],
  ['plus', 'the plan with this code', { kind: 'plan', plan: plans[1] }],
  ['/Plans', 'the list of plans', plansPage],
  ['unknown', 'the list of plans', plansPage],
  ['', 'the list of plans', plansPage],
])('a banner with the link "%s" leads to %s', (link, _page, target) =>
  expect(getBannerTarget(link, plans, STAGING)).toEqual(target),
);

test('without a staging site, banners still lead to a plan or the list of plans', () => {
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
])('a match slide shows %s', (_case, sport, image) =>
  expect(getSlideImage({ content_type: 'sport', sport })).toBe(image),
);
