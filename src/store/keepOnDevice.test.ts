import { expect, test } from 'vitest';
import { toBackground, toForeground } from '@/platform/browser/foreground';
import { storage } from '@/platform/storage';
import { keepOnDevice } from './keepOnDevice';

test('writes everything when the app goes to the background', async () => {
  keepOnDevice('watchlist', () => 'one title');
  toBackground(() => () => {});
  expect(await storage.get('watchlist')).toBe('one title');
  toForeground();
});
