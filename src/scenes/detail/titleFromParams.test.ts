import { expect, test } from 'vitest';
import { config } from '@/platform/config';
import { seoKeyOf } from './titleFromParams';

const site = (path: string) => config.WEB_SITE_ROOT + path;

test.each([
  ['the key as it is given', { seoKey: 'kadal/7', seoUrl: site('movie/other/1') }, 'kadal/7'],
  ['an address of our web site', { seoUrl: site('web-series/kadal/7') }, 'kadal/7'],
  ['a bare key in the place of an address', { seoUrl: 'kadal/7' }, 'kadal/7'],
  ['a key in two parts', { seoUrl1: 'kadal', seoUrl2: '7' }, 'kadal/7'],
  ['nothing at all', {}, '/'],
])('reads the load key from %s', (_case, params, key) => expect(seoKeyOf(params)).toBe(key));
