import { afterEach, expect, test, vi } from 'vitest';
import { HOUR } from '@/utils/dates';
import { prefetchTitle, fetchTitle } from './fetchTitle';

const dispatchRequest = vi.hoisted(() => vi.fn());
vi.mock('@/store/dispatchRequest', () => ({ dispatchRequest }));

const LINK_PARAMS = { seoUrl: 'https://www.strimzo.example/movie/film/teesri-ghanti' };
const RESPONSE = { movies: [{ name: 'Teesri Ghanti' }] };

afterEach(() => {
  vi.useRealTimers();
  dispatchRequest.mockReset();
});

test('uses a prefetched title only once', async () => {
  dispatchRequest.mockResolvedValue(RESPONSE);
  prefetchTitle(LINK_PARAMS);
  expect(await fetchTitle(LINK_PARAMS)).toBe(RESPONSE);
  expect(dispatchRequest).toHaveBeenCalledTimes(1);
  await fetchTitle(LINK_PARAMS);
  expect(dispatchRequest).toHaveBeenCalledTimes(2);
});

test('requests the title again if the prefetch failed', async () => {
  dispatchRequest
    .mockRejectedValueOnce(new Error('The server cannot be reached'))
    .mockResolvedValue(RESPONSE);
  prefetchTitle(LINK_PARAMS);
  await new Promise((resolve) => setTimeout(resolve));
  expect(await fetchTitle(LINK_PARAMS)).toBe(RESPONSE);
});

test('requests the title again if the prefetch is too old', async () => {
  dispatchRequest.mockResolvedValue(RESPONSE);
  vi.useFakeTimers();
  prefetchTitle(LINK_PARAMS);
  vi.setSystemTime(Date.now() + HOUR);
  await fetchTitle(LINK_PARAMS);
  expect(dispatchRequest).toHaveBeenCalledTimes(2);
});
