import { beforeEach, expect, test, vi } from 'vitest';
import { AMBIGUOUS_REFUSAL } from '@/api/effectiveStatus';
import { HttpError, httpRequest } from '@/api/httpRequest';
import { dispatchRequest } from '@/store/dispatchRequest';
import { mediaProgressRuntime } from './mediaProgressRuntime';
import { fetchSavedProgress, getResumePoint } from './resumePoint';

vi.mock('@/store/dispatchRequest');
const film = { _id: 'f', strimzo_id: 'f1' };
const series = { _id: 's', strimzo_id: 's1' };
const savedProgress = { progress: 60, duration: 600 };

beforeEach(() => void vi.mocked(dispatchRequest).mockResolvedValue({ data: savedProgress }));

test("before fetching a title's progress, waits only for reports about that title", async () => {
  let sendResponse = (_response: never) => {};
  vi.spyOn(httpRequest, 'put').mockReturnValue(new Promise((resolve) => (sendResponse = resolve)));
  await mediaProgressRuntime({
    strimzo_id: 'episode',
    show_id: series._id,
    progress: 60,
    is_watching: false,
    is_partner_content: true,
    continue_watching: true,
  });
  expect(await fetchSavedProgress(film)).toEqual(savedProgress);
  const seriesProgress = fetchSavedProgress(series);
  await new Promise((resolve) => setTimeout(resolve));
  expect(await Promise.race([seriesProgress, 'pending'])).toBe('pending');
  sendResponse({} as never);
  expect(await seriesProgress).toEqual(savedProgress);
});

test.each([
  ['treats a title as unwatched after status 404', 404, {}],
  ["doesn't treat a title as unwatched if the server may have failed", AMBIGUOUS_REFUSAL, null],
  ['lets callers retry after status 400', 400, undefined],
  ['lets callers retry after status 429', 429, undefined],
  ['lets callers retry after status 503', 503, undefined],
])('%s', async (_case, status, progress) => {
  const failure = new HttpError('', { status, data: {}, headers: {} });
  vi.mocked(dispatchRequest).mockResolvedValue(failure);
  expect(await fetchSavedProgress(film)).toEqual(progress);
});

test.each([
  ['an unwatched title', {}],
  ['a title stopped after one second', { progress: 1, duration: 600 }],
  ['a finished title', { progress: 595.4, duration: 600.4 }],
  ['a title whose progress is the number 0', { progress: 0, duration: 10 }],
])('offers no resume point for %s', (_case, progress) => expect(getResumePoint(progress)).toBeUndefined());

test.each([
  ['that was stopped after two seconds', 2, 2],
  ['whose progress is sent as text', '61.5', 61],
  ['that was stopped just before the end', 594, 594],
])('resumes a video %s', (_case, progress, position) =>
  expect(getResumePoint({ progress, duration: 600 })).toEqual({ progress: position, duration: 600 }),
);

test.each([7, '0'])(
  "lets the partner's app choose the position of a title played there (saved progress: %j)",
  (progress) => expect(getResumePoint({ progress, duration: 10 })).toEqual({ progress: 0, duration: 0 }),
);
