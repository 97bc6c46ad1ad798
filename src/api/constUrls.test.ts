import { expect, test } from 'vitest';
import { constUrls } from './constUrls';

const CONTENT_URL = `${window.location.origin}/content/`;

test.each([
  ['the plans on sale', constUrls.getPlans(), 'v2.1/web/subscriptionplans/getplans'],
  [
    'the plans that include a given service',
    constUrls.getPlans('?provider=7'),
    'v2.1/web/subscriptionplans/getplans?provider=7',
  ],
  ['the playback progress', constUrls.mediaprogress('/progress'), 'v3.1/mobile/mediaprogress/progress'],
  [
    'an article whose name contains "&"',
    constUrls.articles('a&b', 'news'),
    'v3.1/web/article?article=a%26b&content_type=news',
  ],
])('builds the URL of %s', (_case, url, path) => expect(url).toBe(CONTENT_URL + path));

test("adds a random five-digit number to the URL of the user's plans", () =>
  expect(constUrls.getusersubscription).toMatch(/getusersubscription\?randomId=[1-9]\d{4}$/));
