import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { askUntilThere, bringInTime, tellOfPull } from './askAgain';
import { isSilent, noteAnswer, noteRest } from './silence';

const minutes = (count: number) => vi.advanceTimersByTimeAsync(count * 60_000);
const ANSWERED = 0.01;
const { network, app } = window.device;
const fallSilent = () => {
  while (!isSilent()) noteAnswer(false);
};

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  network.set('wifi');
  noteAnswer(true);
  noteRest(0);
  vi.useRealTimers();
});

test('what failed is asked for again until it has come', async () => {
  const ask = vi.fn(async () => ask.mock.calls.length === 3);
  const hear = vi.fn();
  askUntilThere(ask, hear);
  await minutes(1);
  app.toBackground();
  app.toForeground();
  await minutes(60);
  expect(hear.mock.calls).toEqual([[false], [false], [true]]);
});

const PAID = { mostTries: 100 };

test('what has been paid for is there soon after a long outage, and not on all phones at once', async () => {
  let isDown = true;
  const waits: number[] = [];
  const begin = () => {
    const tell = (isThere: boolean) => isThere && waits.push((Date.now() - end) / 1000);
    askUntilThere(async () => !isDown, tell, PAID);
  };
  Array.from({ length: 300 }, begin);
  await minutes(30);
  isDown = false;
  const end = Date.now();
  await minutes(1.25);
  expect(waits).toHaveLength(300);
  // It is 28 seconds, give or take what chance does with 300 phones.
  expect(waits.reduce((sum, wait) => sum + wait) / 300).toBeLessThan(34);
  expect(new Set(waits.map(Math.round)).size).toBeGreaterThan(30);
});

/** A phone waits for so many things, and the server answers as told. `come` hears what is there. */
function waitFor(
  count: number,
  answer: () => { isThere?: boolean; seconds?: number; wish?: number },
  wish = {},
) {
  const ask = vi.fn(async () => {
    const { isThere = false, seconds = Math.random(), wish: rest = 0 } = answer();
    await new Promise((resolve) => setTimeout(resolve, seconds * 1000));
    noteRest(rest);
    noteAnswer(isThere);
    return isThere;
  });
  const come = vi.fn();
  for (let place = 0; place < count; place++)
    onTestFinished(askUntilThere(ask, (isThere) => isThere && come(), wish).stop);
  return { ask, come };
}

test('a silent server hears one question at a time, and its first answer brings everything', async () => {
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

test('what nobody wants any more takes no turn', async () => {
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
])('what has been paid for is there soon where all else still %s', async (_how, seconds) => {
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
])('a server that is too busy for %s is left alone for as long as it says', async (_what, count) => {
  const { ask } = waitFor(count, () => ({ wish: 120_000 }));
  await minutes(2);
  expect(ask).toHaveBeenCalledTimes(count);
  await minutes(1);
  expect(ask).toHaveBeenCalledTimes(count + 1);
});

test('what another server wishes holds nothing up', async () => {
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
  ['somebody pulls a list down', tellOfPull],
])('a server that refuses for good is left alone until %s', async (_chance, take) => {
  const ask = vi.fn(() => Promise.reject(new Error('refused')));
  const { stop } = askUntilThere(ask, () => {}, { onVisit });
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

test('nothing is tried for somebody who is away, and their return counts as a better chance', async () => {
  const ask = vi.fn(async () => false);
  const { stop } = askUntilThere(ask, () => {});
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

test('without a connection nothing is asked for, and with it at once', async () => {
  network.set('none');
  const ask = vi.fn(async () => true);
  expect(await bringInTime(ask)).toBe(false);
  await minutes(60);
  app.toBackground();
  app.toForeground();
  expect(ask).not.toHaveBeenCalled();
  network.set('wifi');
  await minutes(ANSWERED);
  expect(ask).toHaveBeenCalledOnce();
});

test('several chances at once are one', async () => {
  const ask = vi.fn(async () => false);
  askUntilThere(ask, () => {});
  await minutes(60);
  ask.mockClear();
  network.set('none');
  app.toBackground();
  app.toForeground();
  await minutes(ANSWERED / 20);
  network.set('wifi');
  await minutes(ANSWERED / 20);
  tellOfPull();
  await minutes(ANSWERED);
  expect(ask).toHaveBeenCalledOnce();
});

test('while no server answers, whoever comes back waits for the first answer, but not for long', async () => {
  const ask = vi.fn(async () => false);
  const { stop } = askUntilThere(ask, () => {});
  await minutes(60);
  ask.mockClear();
  fallSilent();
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
  noteAnswer(true);
  await minutes(ANSWERED);
  expect(ask).toHaveBeenCalledOnce();

  await minutes(60);
  ask.mockClear();
  fallSilent();
  await comeBackFor(0.06);
  expect(ask).toHaveBeenCalledOnce();
  stop();
});
