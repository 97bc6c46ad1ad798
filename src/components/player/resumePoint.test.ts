import { beforeEach, expect, test, vi } from 'vitest';
import { AMBIGUOUS_REFUSAL } from '@/api/effectiveStatus';
import { HttpError, plainRequest } from '@/api/plainRequest';
import { dispatchRequest } from '@/store/dispatchRequest';
import { mediaProgressRuntime } from './mediaProgressRuntime';
import { fetchWatchProgress } from './resumePoint';

vi.mock('@/store/dispatchRequest');
const film = { _id: 'f', strimzo_id: 'f1' };
const series = { _id: 's', strimzo_id: 's1' };
const place = { progress: 60, duration: 600 };

beforeEach(() => void vi.mocked(dispatchRequest).mockResolvedValue({ data: place }));

test("waits for the title's own last report, but not for others", async () => {
  let answer = (_answer: never) => {};
  vi.spyOn(plainRequest, 'put').mockReturnValue(new Promise((resolve) => (answer = resolve)));
  await mediaProgressRuntime({
    strimzo_id: 'episode',
    show_id: series._id,
    progress: 60,
    is_watching: false,
    is_partner_content: true,
    continue_watching: true,
  });
  expect(await fetchWatchProgress(film)).toEqual(place);
  const ofSeries = fetchWatchProgress(series);
  await new Promise((resolve) => setTimeout(resolve));
  expect(await Promise.race([ofSeries, 'waits'])).toBe('waits');
  answer({} as never);
  expect(await ofSeries).toEqual(place);
});

test.each([
  [404, 'begun nothing', {}],
  [AMBIGUOUS_REFUSAL, 'perhaps begun nothing', null],
  [400, 'not been heard', undefined],
  [429, 'not been heard', undefined],
  [503, 'not been heard', undefined],
])('takes a refusal with %i to mean that the user has %s', async (status, _what, kept) => {
  const refusal = new HttpError('', { status, data: {}, headers: {} });
  vi.mocked(dispatchRequest).mockResolvedValue(refusal);
  expect(await fetchWatchProgress(film)).toEqual(kept);
});
