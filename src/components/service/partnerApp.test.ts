import { beforeEach, expect, test } from 'vitest';
import { storage } from '@/platform/storage';
import { dismissAppBanner, checkIfAppBannerDismissed } from './partnerApp';

const [zee5, sonyLiv, sunNxt] = ['ZEE5', 'SonyLIV', 'Sun NXT'].map((name) => ({ provider: { name } }));
const DISMISSED_SERVICES_KEY = 'widgetPromoteBaneerDissmissArr';

beforeEach(() => localStorage.clear());

test("remembers which services' app banners the user dismissed", async () => {
  expect(await checkIfAppBannerDismissed(zee5)).toBe(false);
  await dismissAppBanner(zee5);
  await dismissAppBanner(sunNxt);
  expect(await storage.get(DISMISSED_SERVICES_KEY)).toBe('["zee5","sun nxt"]');
  expect(await Promise.all([zee5, sonyLiv, sunNxt].map(checkIfAppBannerDismissed))).toEqual([
    true,
    false,
    true,
  ]);
});

test.each([
  ['missing', null],
  ['invalid', 'not JSON'],
])('after a dismissal, hides the banner for every service if the saved list is %s', async (_case, list) => {
  await storage.set('widgetPromoteBaneerDissmiss', 'true');
  if (list) await storage.set(DISMISSED_SERVICES_KEY, list);
  expect(await checkIfAppBannerDismissed(sonyLiv)).toBe(true);
});
