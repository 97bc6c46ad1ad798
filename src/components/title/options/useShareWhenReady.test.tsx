import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { useShareWhenReady } from './useShareWhenReady';

const page = vi.hoisted(() => ({ isFocused: true }));
vi.mock('@react-navigation/native', () => ({ useIsFocused: () => page.isFocused }));
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

const share = vi.fn();
let press = () => {};
function Button({ url = '' }) {
  press = useShareWhenReady(!!url, () => share(url));
  return null;
}

let root: ReturnType<typeof createRoot>;
const renderButton = ({ url, isFocused = true }: { url?: string; isFocused?: boolean } = {}) => {
  page.isFocused = isFocused;
  return act(async () => root.render(<Button url={url} />));
};
beforeEach(() => {
  share.mockClear();
  root = createRoot(document.createElement('div'));
});
afterEach(() => act(() => root.unmount()));

const url = 'movie/kadal';

test('shares a title only once if the user taps repeatedly before its URL loads', async () => {
  await renderButton();
  press();
  press();
  expect(share).not.toHaveBeenCalled();
  await renderButton({ url });
  expect(share).toHaveBeenCalledExactlyOnceWith(url);
});

test('shares a title immediately if its URL has loaded', async () => {
  await renderButton({ url });
  press();
  expect(share).toHaveBeenCalledExactlyOnceWith(url);
});

test("doesn't share a title if the user leaves the page before its URL loads", async () => {
  await renderButton();
  press();
  await renderButton({ isFocused: false });
  await renderButton({ url, isFocused: false });
  await renderButton({ url });
  expect(share).not.toHaveBeenCalled();
});
