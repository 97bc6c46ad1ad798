import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { retryUntilLoaded, loadWithRetry, reportPullToRefresh } from './retry';
import { isServerSilent, recordServerAnswer, recordRetryAfter } from './serverHealth';

const minutes = (count: number) => vi.advanceTimersByTimeAsync(count * 60_000);
const ANSWERED = 0.01;
const { network, app } = window.device;
const silenceServer = () => {
  while (!isServerSilent()) recordServerAnswer(false);
};

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  network.set('wifi');
  recordServerAnswer(true);
  recordRetryAfter(0);
  vi.useRealTimers();
});

test('retries until it succeeds', async () => {
  const ask = vi.fn(async () => ask.mock.calls.length === 3);
  const hear = vi.fn();
  retryUntilLoaded(ask, hear);
  await minutes(1);
  app.toBackground();
  app.toForeground();
  await minutes(60);
  expect(hear.mock.calls).toEqual([[false], [false], [true]]);
});

const PAID = { mostTries: 100 };

test('gets what the user paid for soon after a long outage, but not on all phones at once', async () => {
  let isDown = true;
  const waits: number[] = [];
  const begin = () => {
    const tell = (isThere: boolean) => isThere && waits.push((Date.now() - end) / 1000);
    retryUntilLoaded(async () => !isDown, tell, PAID);
  };
  Array.from({ length: 300 }, begin);
  await minutes(30);
  isDown = false;
  const end = Date.now();
  await minutes(1.25);
  expect(waits).toHaveLength(300);
  // It is about 28 seconds, with some random variation among 300 phones.
  expect(waits.reduce((sum, wait) => sum + wait) / 300).toBeLessThan(34);
  expect(new Set(waits.map(Math.round)).size).toBeGreaterThan(30);
});

/** Starts `count` requests, to which the server responds as `answer` says. Calls `come` for each success. */
function waitFor(
  count: number,
  answer: () => { isThere?: boolean; seconds?: number; wish?: number },
  wish = {},
) {
  const ask = vi.fn(async () => {
    const { isThere = false, seconds = Math.random(), wish: rest = 0 } = answer();
    await new Promise((resolve) => setTimeout(resolve, seconds * 1000));
    recordRetryAfter(rest);
    recordServerAnswer(isThere);
    return isThere;
  });
  const come = vi.fn();
  for (let place = 0; place < count; place++)
    onTestFinished(retryUntilLoaded(ask, (isThere) => isThere && come(), wish).stop);
  return { ask, come };
}

test('sends a silent server one request at a time, and all others after its first answer', async () => {
  let isDown = true;
  const { ask, come } = waitFor(30, () => ({ isThere: !isDown }));
  await minutes(1 / 30);
  expect(ask).toHaveBeenCalledTimes(30);
  await minutes(10);
  expect(ask.mock.calls.length).toBeLessThan(30 + 30);
  isDown = false;
  await minutes(0.6);
  expect(come).toHaveBeenCalledTimes(30);
});

test("requests that aren't wanted any more don't hold up the others", async () => {
  let isDown = true;
  const answer = () => ({ isThere: !isDown });
  waitFor(25, answer, { isWanted: () => isDown });
  await minutes(1);
  const { come } = waitFor(1, answer);
  await minutes(5);
  isDown = false;
  await minutes(0.75);
  expect(come).toHaveBeenCalledOnce();
});

test.each([
  ['is refused', undefined],
  ['hangs', 60],
])('gets what the user paid for soon after it is back, while all else still %s', async (_how, seconds) => {
  let isDown = true;
  waitFor(30, () => ({ seconds }));
  const { come } = waitFor(1, () => (isDown ? { seconds } : { isThere: true }), PAID);
  await minutes(20 + Math.random());
  isDown = false;
  await minutes(1.25);
  expect(come).toHaveBeenCalledOnce();
});

test.each([
  ['one thing', 1],
  ['everything', 30],
])('leaves a server that is too busy for %s alone for as long as it asks', async (_what, count) => {
  const { ask } = waitFor(count, () => ({ wish: 120_000 }));
  await minutes(2);
  expect(ask).toHaveBeenCalledTimes(count);
  await minutes(1);
  expect(ask).toHaveBeenCalledTimes(count + 1);
});

test("isn't held up by another server that is too busy", async () => {
  waitFor(1, () => ({ wish: 120_000 }));
  const { ask } = waitFor(1, () => ({}));
  await minutes(1);
  expect(ask.mock.calls.length).toBeGreaterThan(3);
});

let comeBack = () => {};
const onVisit = (listener: () => void) => {
  comeBack = listener;
  return () => (comeBack = () => {});
};

test.each([
  ['the connection returns', () => (network.set('none'), network.set('cellular'))],
  ['somebody comes back to the app', () => (app.toBackground(), app.toForeground())],
  ['somebody comes back to the page', () => comeBack()],
  ['somebody pulls a list down', reportPullToRefresh],
])('stops retrying a server that keeps refusing, until %s', async (_chance, take) => {
  const ask = vi.fn(() => Promise.reject(new Error('refused')));
  const { stop } = retryUntilLoaded(ask, () => {}, { onVisit });
  await minutes(60);
  const tries = ask.mock.calls.length;
  expect(tries).toBeLessThan(10);
  await minutes(600);
  expect(ask).toHaveBeenCalledTimes(tries);

  take();
  await minutes(ANSWERED);
  expect(ask).toHaveBeenCalledTimes(tries + 1);
  stop();
  take();
  await minutes(60);
  expect(ask).toHaveBeenCalledTimes(tries + 1);
});

test('pauses retries in the background, and retries at once on return', async () => {
  const ask = vi.fn(async () => false);
  const { stop } = retryUntilLoaded(ask, () => {});
  await minutes(1);
  const triesBefore = ask.mock.calls.length;
  app.toBackground();
  await minutes(60);
  expect(ask).toHaveBeenCalledTimes(triesBefore);
  app.toForeground();
  await minutes(ANSWERED);
  expect(ask).toHaveBeenCalledTimes(triesBefore + 1);
  stop();
});

test('sends nothing while offline, and retries as soon as there is a connection', async () => {
  network.set('none');
  const ask = vi.fn(async () => true);
  expect(await loadWithRetry(ask)).toBe(false);
  await minutes(60);
  app.toBackground();
  app.toForeground();
  expect(ask).not.toHaveBeenCalled();
  network.set('wifi');
  await minutes(ANSWERED);
  expect(ask).toHaveBeenCalledOnce();
});

test('retries only once for several reasons at the same time', async () => {
  const ask = vi.fn(async () => false);
  retryUntilLoaded(ask, () => {});
  await minutes(60);
  ask.mockClear();
  network.set('none');
  app.toBackground();
  app.toForeground();
  await minutes(ANSWERED / 20);
  network.set('wifi');
  await minutes(ANSWERED / 20);
  reportPullToRefresh();
  await minutes(ANSWERED);
  expect(ask).toHaveBeenCalledOnce();
});

test('on return to the app, waits briefly for the first answer of a silent server', async () => {
  const ask = vi.fn(async () => false);
  const { stop } = retryUntilLoaded(ask, () => {});
  await minutes(60);
  ask.mockClear();
  silenceServer();
  const comeBackFor = async (time: number) => {
    app.toBackground();
    app.toForeground();
    await minutes(time);
  };
  await comeBackFor(ANSWERED);
  app.toBackground();
  await minutes(1);
  await comeBackFor(ANSWERED);
  expect(ask).not.toHaveBeenCalled();
  recordServerAnswer(true);
  await minutes(ANSWERED);
  expect(ask).toHaveBeenCalledOnce();

  await minutes(60);
  ask.mockClear();
  silenceServer();
  await comeBackFor(0.06);
  expect(ask).toHaveBeenCalledOnce();
  stop();
});
