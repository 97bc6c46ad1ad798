import { expect, test } from 'vitest';
import { createPushDuplicateCheck } from './pushDuplicateCheck';

test('detects a push and a link from the same tap, but not from taps a minute apart', () => {
  let now = 0;
  const isDuplicate = createPushDuplicateCheck(() => now);
  expect(isDuplicate('push', 'strimzo://premium/')).toBe(false);
  expect(isDuplicate('link', 'strimzo://movie/a/m1')).toBe(false);
  expect(isDuplicate('link', 'strimzo://premium/?from=push')).toBe(true);
  expect(isDuplicate('link', 'strimzo://premium/')).toBe(false);
  expect(isDuplicate('push', 'strimzo://premium/')).toBe(true);

  expect(isDuplicate('push', 'strimzo://movie/a/m1')).toBe(false);
  now = 60_000;
  expect(isDuplicate('link', 'strimzo://movie/a/m1')).toBe(false);
});
