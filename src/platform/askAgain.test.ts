import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { askUntilThere, bringInTime, tellOfPull } from './askAgain';
import { noteAnswer } from './silence';

const minutes = (count: number) => vi.advanceTimersByTimeAsync(count * 60_000);
const ANSWERED = 0.01;
const { network, app } = window.device;

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  network.set('wifi');
  noteAnswer(true);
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

test('what nobody should miss is there ten seconds after a long outage', async () => {
  let isDown = true;
  const hear = vi.fn();
  askUntilThere(async () => !isDown, hear, { mostTries: 360, longestPause: 10_000 });
  await minutes(30);
  isDown = false;
  await minutes(1 / 6);
  expect(hear).toHaveBeenLastCalledWith(true);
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
  for (let request = 0; request < 4; request++) noteAnswer(false);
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
  for (let request = 0; request < 4; request++) noteAnswer(false);
  await comeBackFor(0.06);
  expect(ask).toHaveBeenCalledOnce();
  stop();
});
