import { afterEach, expect, test, vi } from 'vitest';
import { HOUR } from '@/utils/dates';
import { prefetchTitle, requestTitle } from './requestTitle';

const dispatchRequest = vi.hoisted(() => vi.fn());
vi.mock('@/store/dispatchRequest', () => ({ dispatchRequest }));

const LINKED = { seoUrl: 'https://www.strimzo.example/movie/film/teesri-ghanti' };
const ANSWER = { movies: [{ name: 'Teesri Ghanti' }] };

afterEach(() => {
  vi.useRealTimers();
  dispatchRequest.mockReset();
});

test('uses the prefetched title once, and requests it again after that', async () => {
  dispatchRequest.mockResolvedValue(ANSWER);
  prefetchTitle(LINKED);
  expect(await requestTitle(LINKED)).toBe(ANSWER);
  expect(dispatchRequest).toHaveBeenCalledTimes(1);
  await requestTitle(LINKED);
  expect(dispatchRequest).toHaveBeenCalledTimes(2);
});

test('requests the title again if the prefetch failed', async () => {
  dispatchRequest.mockRejectedValueOnce(new Error('The server cannot be reached')).mockResolvedValue(ANSWER);
  prefetchTitle(LINKED);
  await new Promise((resolve) => setTimeout(resolve));
  expect(await requestTitle(LINKED)).toBe(ANSWER);
});

test('requests the title again if the prefetch is too old', async () => {
  dispatchRequest.mockResolvedValue(ANSWER);
  vi.useFakeTimers();
  prefetchTitle(LINKED);
  vi.setSystemTime(Date.now() + HOUR);
  await requestTitle(LINKED);
  expect(dispatchRequest).toHaveBeenCalledTimes(2);
});
