import { expect, test } from 'vitest';
import { moveToBackground, moveToForeground } from '@/platform/browser/foreground';
import { storage } from '@/platform/storage';
import { scheduleSave } from './scheduleSave';

test('runs scheduled saves immediately when the app goes to the background', async () => {
  scheduleSave('watchlist', () => 'one title');
  const showNoCover = () => () => {};
  moveToBackground(showNoCover);
  expect(await storage.get('watchlist')).toBe('one title');
  moveToForeground();
});
