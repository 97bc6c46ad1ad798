import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { useShare } from './useShare';

const page = vi.hoisted(() => ({ isFocused: true }));
vi.mock('@react-navigation/native', () => ({ useIsFocused: () => page.isFocused }));
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

test('shares a title once its address is known, unless the user has moved on', async () => {
  const share = vi.fn();
  let press = () => {};
  const Button = ({ address = '' }) => {
    press = useShare(!!address, () => share(address));
    return null;
  };
  const root = createRoot(document.createElement('div'));
  const draw = (address?: string, isFocused = true) => {
    page.isFocused = isFocused;
    return act(async () => root.render(<Button address={address} />));
  };

  await draw();
  press();
  press();
  expect(share).not.toHaveBeenCalled();
  await draw('movie/kadal');
  expect(share).toHaveBeenCalledExactlyOnceWith('movie/kadal');
  press();
  expect(share).toHaveBeenCalledTimes(2);

  await draw();
  press();
  await draw(undefined, false);
  await draw('movie/kadal', false);
  await draw('movie/kadal');
  expect(share).toHaveBeenCalledTimes(2);
  act(() => root.unmount());
});
