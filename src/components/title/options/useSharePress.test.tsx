import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { useSharePress } from './useSharePress';

const page = vi.hoisted(() => ({ isFocused: true }));
vi.mock('@react-navigation/native', () => ({ useIsFocused: () => page.isFocused }));
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

test('shares a title as soon as its URL loads, unless the user left the page', async () => {
  const share = vi.fn();
  let press = () => {};
  const Button = ({ url = '' }) => {
    press = useSharePress(!!url, () => share(url));
    return null;
  };
  const root = createRoot(document.createElement('div'));
  const renderButton = (url?: string, isFocused = true) => {
    page.isFocused = isFocused;
    return act(async () => root.render(<Button url={url} />));
  };

  await renderButton();
  press();
  press();
  expect(share).not.toHaveBeenCalled();
  await renderButton('movie/kadal');
  expect(share).toHaveBeenCalledExactlyOnceWith('movie/kadal');
  press();
  expect(share).toHaveBeenCalledTimes(2);

  await renderButton();
  press();
  await renderButton(undefined, false);
  await renderButton('movie/kadal', false);
  await renderButton('movie/kadal');
  expect(share).toHaveBeenCalledTimes(2);
  act(() => root.unmount());
});
