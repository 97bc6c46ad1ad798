import { expect, test } from 'vitest';
import { config } from '@/platform/config';
import { getSeoKey } from './titleParams';

const getSiteUrl = (path: string) => config.WEB_SITE_ROOT + path;

test.each([
  [
    '`seoKey`, even if `seoUrl` differs',
    { seoKey: 'kadal/7', seoUrl: getSiteUrl('movie/other/1') },
    'kadal/7',
  ],
  ['the URL of a page on our website', { seoUrl: getSiteUrl('web-series/kadal/7') }, 'kadal/7'],
  ['`seoUrl`, if it is already a key', { seoUrl: 'kadal/7' }, 'kadal/7'],
  ['`seoUrl1` and `seoUrl2`', { seoUrl1: 'kadal', seoUrl2: '7' }, 'kadal/7'],
])('gets the SEO key from %s', (_case, params, key) => expect(getSeoKey(params)).toBe(key));

test('returns "/" if the parameters have no key', () => expect(getSeoKey({})).toBe('/'));
