import { beforeEach, expect, test } from 'vitest';
import { getAppState } from './appState';
import { onBackKey } from './backKey';
import { showAlert } from './alert';

const { backKey, app } = window.device;
const calledHandlers: string[] = [];
beforeEach(() => {
  calledHandlers.length = 0;
  app.toForeground();
});
const createHandler =
  (name: string, { isHandled = true } = {}) =>
  () => {
    calledHandlers.push(name);
    return isHandled;
  };

test('calls handlers from newest to oldest until one handles the key', () => {
  const removers = [
    onBackKey(createHandler('oldest')),
    onBackKey(createHandler('middle')),
    onBackKey(createHandler('newest', { isHandled: false })),
  ];
  backKey.press();
  expect(calledHandlers).toEqual(['newest', 'middle']);

  removers[1]();
  backKey.press();
  expect(calledHandlers).toEqual(['newest', 'middle', 'newest', 'oldest']);
  removers.forEach((remove) => remove());
});

test('leaves the app if no screen handles the back key', () => {
  backKey.press();
  expect(getAppState()).toBe('background');
});

test("returns to the app from the phone's home screen", () => {
  app.toBackground();
  document.querySelector<HTMLElement>('.phone-home button')?.click();
  expect(getAppState()).toBe('active');
});

test('ignores the back key while an alert is open', async () => {
  const remove = onBackKey(createHandler('screen'));
  const buttonPress = new Promise((resolve) =>
    showAlert({ title: 'Login Required', buttons: [{ text: 'OK', onPress: () => resolve('pressed') }] }),
  );
  backKey.press();
  expect(calledHandlers).toEqual([]);

  document.querySelector<HTMLElement>('.phone-dialog button')?.click();
  expect(await buttonPress).toBe('pressed');
  backKey.press();
  expect(calledHandlers).toEqual(['screen']);
  remove();
});
