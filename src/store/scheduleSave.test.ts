import { expect, test } from 'vitest';
import { toBackground, toForeground } from '@/platform/browser/foreground';
import { storage } from '@/platform/storage';
import { scheduleSave } from './scheduleSave';

test('writes pending records when the app goes to the background', async () => {
  scheduleSave('watchlist', () => 'one title');
  toBackground(() => () => {});
  expect(await storage.get('watchlist')).toBe('one title');
  toForeground();
});
