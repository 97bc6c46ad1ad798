import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { retryUntilLoaded, loadWithRetry, notifyPullToRefresh } from './retry';
import { isContentServerDown, recordContentServerResponse, recordRetryAfter } from './serverHealth';

const advanceMinutes = (count: number) => vi.advanceTimersByTimeAsync(count * 60_000);
const waitForResponse = () => vi.advanceTimersByTimeAsync(600);
const { network, app } = window.device;
const reconnect = () => {
  network.set('none');
  network.set('cellular');
};
const returnToApp = () => {
  app.toBackground();
  app.toForeground();
};
const takeServerDown = () => {
  while (!isContentServerDown()) recordContentServerResponse({ isUp: false });
};

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  network.set('wifi');
  recordContentServerResponse({ isUp: true });
  recordRetryAfter(0);
  vi.useRealTimers();
});

test('retries a failed request until it succeeds', async () => {
  const load = vi.fn(async () => load.mock.calls.length === 3);
  const onResult = vi.fn();
  retryUntilLoaded(load, onResult);
  await advanceMinutes(1);
  returnToApp();
  await advanceMinutes(60);
  expect(onResult.mock.calls).toEqual([[false], [false], [true]]);
});

const PAID_PLAN_OPTIONS = { maxAttempts: 100, hasPriority: true };

test('loads paid plans within about a minute after an outage', async () => {
  let isDown = true;
  const waits: number[] = [];
  const startWaiting = () => {
    const recordWait = (hasLoaded: boolean) => hasLoaded && waits.push((Date.now() - recoveredAt) / 1000);
    retryUntilLoaded(async () => !isDown, recordWait, PAID_PLAN_OPTIONS);
  };
  Array.from({ length: 300 }, startWaiting);
  await advanceMinutes(30);
  isDown = false;
  const recoveredAt = Date.now();
  await advanceMinutes(1.25);
  expect(waits).toHaveLength(300);
  // The average is about 28 seconds, with some random variation among 300 phones.
  expect(waits.reduce((sum, wait) => sum + wait) / 300).toBeLessThan(34);
  expect(new Set(waits.map(Math.round)).size).toBeGreaterThan(30);
});

/** Starts `count` requests to a server that responds as `respond` says. `onSuccess` is called for each success. */
function startRequests(
  count: number,
  respond: () => { isUp?: boolean; seconds?: number; retryAfter?: number },
  options = {},
) {
  const load = vi.fn(async () => {
    const { isUp = false, seconds = Math.random(), retryAfter = 0 } = respond();
    await new Promise((resolve) => setTimeout(resolve, seconds * 1000));
    recordRetryAfter(retryAfter);
    recordContentServerResponse({ isUp });
    return isUp;
  });
  const onSuccess = vi.fn();
  for (let i = 0; i < count; i++)
    onTestFinished(retryUntilLoaded(load, (hasLoaded) => hasLoaded && onSuccess(), options).stop);
  return { load, onSuccess };
}

test('sends one request at a time while the content server is down', async () => {
  let isDown = true;
  const { load, onSuccess } = startRequests(30, () => ({ isUp: !isDown }));
  await advanceMinutes(1 / 30);
  expect(load).toHaveBeenCalledTimes(30);
  await advanceMinutes(10);
  expect(load.mock.calls.length).toBeLessThan(30 + 30);
  isDown = false;
  await advanceMinutes(0.6);
  expect(onSuccess).toHaveBeenCalledTimes(30);
});

test("a request that is no longer needed doesn't delay the others", async () => {
  let isDown = true;
  const respond = () => ({ isUp: !isDown });
  startRequests(25, respond, { isStillNeeded: () => isDown });
  await advanceMinutes(1);
  const { onSuccess } = startRequests(1, respond);
  await advanceMinutes(5);
  isDown = false;
  await advanceMinutes(0.75);
  expect(onSuccess).toHaveBeenCalledOnce();
});

test.each([
  ['fail', undefined],
  ['hang', 60],
])('loads paid plans when their server recovers, even if other requests still %s', async (_case, seconds) => {
  let isDown = true;
  startRequests(30, () => ({ seconds }));
  const { onSuccess } = startRequests(1, () => (isDown ? { seconds } : { isUp: true }), PAID_PLAN_OPTIONS);
  await advanceMinutes(20 + Math.random());
  isDown = false;
  await advanceMinutes(1.25);
  expect(onSuccess).toHaveBeenCalledOnce();
});

test.each([
  ['one request', 1],
  ['many requests', 30],
])('after a busy server refuses %s, waits as long as it asks before retrying', async (_case, count) => {
  const { load } = startRequests(count, () => ({ retryAfter: 120_000 }));
  await advanceMinutes(2);
  expect(load).toHaveBeenCalledTimes(count);
  await advanceMinutes(1);
  expect(load).toHaveBeenCalledTimes(count + 1);
});

test("a busy server doesn't delay requests to other servers", async () => {
  startRequests(1, () => ({ retryAfter: 120_000 }));
  const { load } = startRequests(1, () => ({}));
  await advanceMinutes(1);
  expect(load.mock.calls.length).toBeGreaterThan(3);
});

let returnToPage = () => {};
const subscribeToPageReturns = (listener: () => void) => {
  returnToPage = listener;
  return () => (returnToPage = () => {});
};

test.each([
  ['the connection returns', reconnect],
  ['the user returns to the app', returnToApp],
  ['the user returns to the page', () => returnToPage()],
  ['the user pulls to refresh', notifyPullToRefresh],
])('after several failures, stops retrying until %s', async (_case, triggerRetry) => {
  const load = vi.fn(() => Promise.reject(new Error('refused')));
  const { stop } = retryUntilLoaded(load, () => {}, { subscribeToPageReturns });
  await advanceMinutes(60);
  const callCount = load.mock.calls.length;
  expect(callCount).toBeLessThan(10);
  await advanceMinutes(600);
  expect(load).toHaveBeenCalledTimes(callCount);

  triggerRetry();
  await waitForResponse();
  expect(load).toHaveBeenCalledTimes(callCount + 1);
  stop();
  triggerRetry();
  await advanceMinutes(60);
  expect(load).toHaveBeenCalledTimes(callCount + 1);
});

test("doesn't retry while the app is in the background", async () => {
  const load = vi.fn(async () => false);
  const { stop } = retryUntilLoaded(load, () => {});
  await advanceMinutes(1);
  const callCount = load.mock.calls.length;
  app.toBackground();
  await advanceMinutes(60);
  expect(load).toHaveBeenCalledTimes(callCount);
  app.toForeground();
  await waitForResponse();
  expect(load).toHaveBeenCalledTimes(callCount + 1);
  stop();
});

test("doesn't send requests while offline", async () => {
  network.set('none');
  const load = vi.fn(async () => true);
  expect(await loadWithRetry(load)).toBe(false);
  await advanceMinutes(60);
  returnToApp();
  expect(load).not.toHaveBeenCalled();
  network.set('wifi');
  await waitForResponse();
  expect(load).toHaveBeenCalledOnce();
});

test('retries only once if the user pulls to refresh just as the connection returns', async () => {
  const load = vi.fn(async () => false);
  retryUntilLoaded(load, () => {});
  await advanceMinutes(60);
  load.mockClear();
  network.set('none');
  returnToApp();
  await vi.advanceTimersByTimeAsync(30);
  network.set('wifi');
  await vi.advanceTimersByTimeAsync(30);
  notifyPullToRefresh();
  await waitForResponse();
  expect(load).toHaveBeenCalledOnce();
});

/** Starts a request that fails until the app pauses its retries, and then takes the server down. */
async function startPausedRequest() {
  const load = vi.fn(async () => false);
  onTestFinished(retryUntilLoaded(load, () => {}).stop);
  await advanceMinutes(60);
  load.mockClear();
  takeServerDown();
  return load;
}

test('after the user returns to the app, retries as soon as the server responds again', async () => {
  const load = await startPausedRequest();
  returnToApp();
  await waitForResponse();
  app.toBackground();
  await advanceMinutes(1);
  returnToApp();
  await waitForResponse();
  expect(load).not.toHaveBeenCalled();
  recordContentServerResponse({ isUp: true });
  await waitForResponse();
  expect(load).toHaveBeenCalledOnce();
});

test('retries three seconds after the user returns to the app, even if the server is still down', async () => {
  const load = await startPausedRequest();
  returnToApp();
  await vi.advanceTimersByTimeAsync(3600);
  expect(load).toHaveBeenCalledOnce();
});
