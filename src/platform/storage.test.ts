import { expect, test } from 'vitest';
import { storage } from './storage';

test('requests are served in the order in which they were issued, and an empty key answers null', async () => {
  storage.set('isSkip', 'false');
  const first = storage.get('isSkip');
  storage.setMany([
    ['isSkip', 'true'],
    ['languages', '[]'],
  ]);
  const many = storage.getMany(['languages', 'absent', 'isSkip']);
  storage.remove('isSkip');

  expect(await first).toBe('false');
  expect(await many).toEqual([
    ['languages', '[]'],
    ['absent', null],
    ['isSkip', 'true'],
  ]);
  expect(await storage.keys()).toEqual(['languages']);
});
