import { afterEach, expect, test, vi } from 'vitest';
import { getHomeAdSize } from './adRules';

const phone = vi.hoisted(() => ({ platform: 'android' }));
vi.mock('@/platform/platformName', () => ({ platformName: () => phone.platform }));
afterEach(() => void (phone.platform = 'android'));

const AD = { content_type: '', adCode: '/unit', isPremiumUser: false, canShowAds: true };
const PROMOTION = { ...AD, content_type: 'ads_promotion' };

test.each([
  [
    'shows promotions without an ad unit to users with a plan',
    { ...PROMOTION, adCode: '', isPremiumUser: true },
  ],
  ['shows promotions with an ad unit to users without a plan', PROMOTION],
])('%s', (_case, promotion) => expect(getHomeAdSize(promotion)).toEqual({ width: 390, height: 150 }));

test.each([
  ['promotions without an ad unit from users without a plan', { ...PROMOTION, adCode: '' }],
  ['ads from users with a plan', { ...AD, isPremiumUser: true }],
  ['ads without an ad unit', { ...AD, adCode: '' }],
])('hides %s', (_case, ad) => expect(getHomeAdSize(ad)).toBeUndefined());

test('shows ads to users without a plan', () =>
  expect(getHomeAdSize(AD)).toEqual({ width: 300, height: 280 }));

test('reserves no space for ads turned off by the server', () =>
  expect(getHomeAdSize({ ...AD, canShowAds: false })).toEqual({ width: 0, height: 0 }));

test('on iPhones, promotions for users with a plan measure 300 × 280', () => {
  phone.platform = 'ios';
  expect(getHomeAdSize({ ...PROMOTION, isPremiumUser: true })).toEqual({ width: 300, height: 280 });
});
