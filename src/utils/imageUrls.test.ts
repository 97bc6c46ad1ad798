import { expect, test } from 'vitest';
import { getWebpUrl } from './imageUrls';

test('requests a small version of an image only if its width and height are known', () => {
  expect(getWebpUrl(32, 40, 'https://x.test/p.jpg')).toBe(
    'https://x.test/p.jpg?impolicy=strimzo-20210210&width=300',
  );
  expect(getWebpUrl(32, 0, 'https://x.test/p.jpg')).toBe('https://x.test/p.jpg');
});

test('returns an unloadable URL for a missing image', () => {
  expect(getWebpUrl()).toBe('https://');
});
