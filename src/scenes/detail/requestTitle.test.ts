import { afterEach, expect, test, vi } from 'vitest';
import { HOUR } from '@/utils/dates';
import { askForTitleOfStart, requestTitle } from './requestTitle';

const askStore = vi.hoisted(() => vi.fn());
vi.mock('@/store/askStore', () => ({ askStore }));

const LINKED = { seoUrl: 'https://www.strimzo.example/movie/film/teesri-ghanti' };
const ANSWER = { movies: [{ name: 'Teesri Ghanti' }] };

afterEach(() => {
  vi.useRealTimers();
  askStore.mockReset();
});

test('uses the prefetched title once, and requests it again after that', async () => {
  askStore.mockResolvedValue(ANSWER);
  askForTitleOfStart(LINKED);
  expect(await requestTitle(LINKED)).toBe(ANSWER);
  expect(askStore).toHaveBeenCalledTimes(1);
  await requestTitle(LINKED);
  expect(askStore).toHaveBeenCalledTimes(2);
});

test('requests the title again if the prefetch failed', async () => {
  askStore.mockRejectedValueOnce(new Error('The server cannot be reached')).mockResolvedValue(ANSWER);
  askForTitleOfStart(LINKED);
  await new Promise((resolve) => setTimeout(resolve));
  expect(await requestTitle(LINKED)).toBe(ANSWER);
});

test('requests the title again if the prefetch is too old', async () => {
  askStore.mockResolvedValue(ANSWER);
  vi.useFakeTimers();
  askForTitleOfStart(LINKED);
  vi.setSystemTime(Date.now() + HOUR);
  await requestTitle(LINKED);
  expect(askStore).toHaveBeenCalledTimes(2);
});
