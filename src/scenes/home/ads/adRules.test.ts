import { afterEach, expect, test, vi } from 'vitest';
import { getAdSize } from './adRules';

const phone = vi.hoisted(() => ({ name: 'android' }));
vi.mock('@/platform/platformName', () => ({ platformName: () => phone.name }));
afterEach(() => void (phone.name = 'android'));

const PROMOTION = 'ads_promotion';

test.each([
  ['a promotion, for premium users even without an ad unit', PROMOTION, true, '', [390, 150]],
  ['a promotion without an ad unit', PROMOTION, false, '', undefined],
  ['a promotion', PROMOTION, false, '/unit', [390, 150]],
  ['an ad for premium users', '', true, '/unit', undefined],
  ['an ad without an ad unit', '', false, '', undefined],
  ['an ad', '', false, '/unit', [300, 280]],
])('reserves the right space for %s', (_what, content_type, isPremiumUser, adCode, size) => {
  const box = getAdSize({ content_type, isPremiumUser, adCode }, true);
  expect(box && [box.width, box.height]).toEqual(size);
});

test('reserves no space on pages without ads, and taller promotions for premium users on iPhones', () => {
  const ad = { content_type: '', isPremiumUser: false, adCode: '/unit' };
  expect(getAdSize(ad, false)).toEqual({ width: 0, height: 0 });
  phone.name = 'ios';
  expect(getAdSize({ ...ad, content_type: PROMOTION, isPremiumUser: true }, true)).toEqual({
    width: 300,
    height: 280,
  });
});
