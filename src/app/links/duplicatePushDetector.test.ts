import { expect, test } from 'vitest';
import { createDuplicatePushDetector } from './duplicatePushDetector';

test('recognises a push and a link that come from the same tap', () => {
  const isDuplicate = createDuplicatePushDetector(() => 0);
  expect(isDuplicate('push', 'strimzo://premium/')).toBe(false);
  expect(isDuplicate('link', 'strimzo://movie/a/m1')).toBe(false);
  expect(isDuplicate('link', 'strimzo://premium/?from=push')).toBe(true);
  expect(isDuplicate('link', 'strimzo://premium/')).toBe(false);
  expect(isDuplicate('push', 'strimzo://premium/')).toBe(true);
});

test('treats a push and a link a minute apart as different taps', () => {
  let now = 0;
  const isDuplicate = createDuplicatePushDetector(() => now);
  expect(isDuplicate('push', 'strimzo://movie/a/m1')).toBe(false);
  now = 60_000;
  expect(isDuplicate('link', 'strimzo://movie/a/m1')).toBe(false);
});
