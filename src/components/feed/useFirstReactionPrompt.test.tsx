import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { useFirstReactionPrompt } from './useFirstReactionPrompt';

const PROMPT_SEEN_KEY = 'LIKE_DISLIKE_CLICK_STORAGE_KEY';
const film = { name: 'Kadal' };
const onDislike = vi.fn();
let firstReactionPrompt: ReturnType<typeof useFirstReactionPrompt>;

function Feed() {
  firstReactionPrompt = useFirstReactionPrompt(onDislike);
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

const showPrompt = (reaction: 'like' | 'dislike') =>
  act(() => firstReactionPrompt.show({ title: film, index: 3, isDislike: reaction === 'dislike' }));
const wait = (time: number) => act(() => vi.advanceTimersByTimeAsync(time));

test('shows a prompt for five seconds after the first like', async () => {
  showPrompt('like');
  await wait(4900);
  expect(firstReactionPrompt.promptedReaction).toEqual({ title: film, index: 3, isDislike: false });
  await wait(200);
  expect(firstReactionPrompt.promptedReaction).toBeUndefined();
  expect(onDislike).not.toHaveBeenCalled();
  expect(localStorage.getItem(PROMPT_SEEN_KEY)).toBe('true');
});

test('applies the first dislike when its prompt closes after five seconds', async () => {
  showPrompt('dislike');
  await wait(4900);
  expect(firstReactionPrompt.promptedReaction).toEqual({ title: film, index: 3, isDislike: true });
  expect(onDislike).not.toHaveBeenCalled();
  await wait(200);
  expect(firstReactionPrompt.promptedReaction).toBeUndefined();
  expect(onDislike).toHaveBeenCalledTimes(1);
  expect(localStorage.getItem(PROMPT_SEEN_KEY)).toBe('true');
});

test('applies a dislike once, as soon as the user closes the prompt', async () => {
  showPrompt('dislike');
  act(() => firstReactionPrompt.close());
  expect(onDislike).toHaveBeenCalledExactlyOnceWith(film);
  expect(localStorage.getItem(PROMPT_SEEN_KEY)).toBeNull();
  await wait(5000);
  expect(localStorage.getItem(PROMPT_SEEN_KEY)).toBe('true');
  expect(onDislike).toHaveBeenCalledTimes(1);
});

test.each([
  ['the user reacts to another title', () => firstReactionPrompt.cancel()],
  ['another list replaces the feed', () => root.render(null)],
])('applies the first dislike without marking its prompt as seen if %s', async (_case, interrupt) => {
  showPrompt('dislike');
  act(interrupt);
  expect(onDislike).toHaveBeenCalledExactlyOnceWith(film);
  await wait(10_000);
  expect(localStorage.getItem(PROMPT_SEEN_KEY)).toBeNull();
});
