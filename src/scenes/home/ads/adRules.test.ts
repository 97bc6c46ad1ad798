import { afterEach, expect, test, vi } from 'vitest';
import { getHomeAdSize } from './adRules';

const phone = vi.hoisted(() => ({ platform: 'android' }));
vi.mock('@/platform/platformName', () => ({ platformName: () => phone.platform }));
afterEach(() => void (phone.platform = 'android'));

const AD = { content_type: '', adCode: '/unit', isPremiumUser: false, canShowAds: true };
const PROMOTION = { ...AD, content_type: 'ads_promotion' };

test.each([
  [
    'shows promotions to users with a plan, even without an ad unit',
    { ...PROMOTION, adCode: '', isPremiumUser: true },
  ],
  ['shows promotions to users without a plan if there is an ad unit', PROMOTION],
])('%s', (_case, promotion) => expect(getHomeAdSize(promotion)).toEqual({ width: 390, height: 150 }));

test.each([
  ['promotions from users without a plan if there is no ad unit', { ...PROMOTION, adCode: '' }],
  ['ads from users with a plan', { ...AD, isPremiumUser: true }],
  ['ads if there is no ad unit', { ...AD, adCode: '' }],
])('hides %s', (_case, ad) => expect(getHomeAdSize(ad)).toBeUndefined());

test('shows ads to users without a plan', () =>
  expect(getHomeAdSize(AD)).toEqual({ width: 300, height: 280 }));

test('reserves no space for ads if the server has turned them off', () =>
  expect(getHomeAdSize({ ...AD, canShowAds: false })).toEqual({ width: 0, height: 0 }));

test('shows 300 × 280 promotions to iPhone users with a plan', () => {
  phone.platform = 'ios';
  expect(getHomeAdSize({ ...PROMOTION, isPremiumUser: true })).toEqual({ width: 300, height: 280 });
});
