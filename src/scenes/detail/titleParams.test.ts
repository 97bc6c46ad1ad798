import { expect, test } from 'vitest';
import { config } from '@/platform/config';
import { getSeoKey } from './titleParams';

const getSiteUrl = (path: string) => config.WEB_SITE_ROOT + path;

test.each([
  [
    'the `seoKey` parameter, even if there are others',
    { seoKey: 'kadal/7', seoUrl: getSiteUrl('movie/other/1') },
    'kadal/7',
  ],
  ['a URL on our website', { seoUrl: getSiteUrl('web-series/kadal/7') }, 'kadal/7'],
  ['a key in the `seoUrl` parameter', { seoUrl: 'kadal/7' }, 'kadal/7'],
  ['a key in two parts', { seoUrl1: 'kadal', seoUrl2: '7' }, 'kadal/7'],
])('gets the SEO key from %s: $2', (_case, params, key) => expect(getSeoKey(params)).toBe(key));

test('returns "/" if the parameters have no key', () => expect(getSeoKey({})).toBe('/'));
