import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { useFirstReaction } from './useFirstReaction';

const KEY = 'LIKE_DISLIKE_CLICK_STORAGE_KEY';
const film = { name: 'Kadal' };
const onDislike = vi.fn();
let prompt: ReturnType<typeof useFirstReaction>;

function Feed() {
  prompt = useFirstReaction(onDislike);
  return null;
}

(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;
let root: ReturnType<typeof createRoot>;
beforeEach(() => {
  vi.useFakeTimers();
  localStorage.clear();
  onDislike.mockClear();
  root = createRoot(document.createElement('div'));
  act(() => root.render(<Feed />));
});
afterEach(() => {
  act(() => root.unmount());
  vi.useRealTimers();
});

const showPrompt = (isDislike: boolean) => act(() => prompt.show({ title: film, index: 3, isDislike }));
const wait = (time: number) => act(() => vi.advanceTimersByTimeAsync(time));

test.each([
  ['like', false, 0],
  ['dislike', true, 1],
])('prompts for five seconds after a first %s, once per device', async (_kind, isDislike, dislikes) => {
  showPrompt(isDislike);
  await wait(4900);
  expect(prompt.prompt).toEqual({ title: film, index: 3, isDislike });
  expect(onDislike).not.toHaveBeenCalled();
  await wait(200);
  expect(prompt.prompt).toBeUndefined();
  expect(onDislike).toHaveBeenCalledTimes(dislikes);
  expect(localStorage.getItem(KEY)).toBe('true');
});

test('applies a dislike when the user closes the prompt', async () => {
  showPrompt(true);
  act(() => prompt.close());
  expect(onDislike).toHaveBeenCalledExactlyOnceWith(film);
  expect(localStorage.getItem(KEY)).toBeNull();
  await wait(5000);
  expect(localStorage.getItem(KEY)).toBe('true');
  expect(onDislike).toHaveBeenCalledTimes(1);
});

test.each([
  ['another reaction', () => prompt.cancel()],
  ['another list in its place', () => root.render(null)],
])('%s applies the pending dislike, and the next visit prompts again', async (_what, interrupt) => {
  showPrompt(true);
  act(interrupt);
  expect(onDislike).toHaveBeenCalledExactlyOnceWith(film);
  await wait(10_000);
  expect(localStorage.getItem(KEY)).toBeNull();
});
