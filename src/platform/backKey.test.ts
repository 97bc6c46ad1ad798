import { beforeEach, expect, test } from 'vitest';
import { currentAppState } from './appState';
import { onBackKey } from './backKey';
import { showAlert } from './alert';

const { backKey, app } = window.device;
const asked: string[] = [];
beforeEach(() => {
  asked.length = 0;
  app.toForeground();
});
const handler = (name: string, handles: boolean) => () => {
  asked.push(name);
  return handles;
};

test('offers the back key to the newest screen first, until one handles it', () => {
  const stops = [
    onBackKey(handler('oldest', true)),
    onBackKey(handler('middle', true)),
    onBackKey(handler('newest', false)),
  ];
  backKey.press();
  expect(asked).toEqual(['newest', 'middle']);

  stops[1]();
  backKey.press();
  expect(asked).toEqual(['newest', 'middle', 'newest', 'oldest']);
  stops.forEach((stop) => stop());
});

test('leaves the app if no screen handles the back key, and returns from the home screen', () => {
  backKey.press();
  expect(currentAppState()).toBe('background');
  document.querySelector<HTMLElement>('.phone-home button')?.click();
  expect(currentAppState()).toBe('active');
});

test('a system alert swallows the back key until one of its buttons is pressed', async () => {
  const stop = onBackKey(handler('screen', true));
  const answer = new Promise((resolve) =>
    showAlert({ title: 'Login Required', buttons: [{ text: 'OK', onPress: () => resolve('pressed') }] }),
  );
  backKey.press();
  expect(asked).toEqual([]);

  document.querySelector<HTMLElement>('.phone-dialog button')?.click();
  expect(await answer).toBe('pressed');
  backKey.press();
  expect(asked).toEqual(['screen']);
  stop();
});
